namespace Varnel.Ostrel.Avatar;

using static AvorinDef;

/// <summary>Says what kind of item a template is, what it hides, and for front hair its colours.</summary>
public sealed class FashionFlag : Component
{
    public enum FlagType
    {
        k_None, k_HR, k_uHR, k_OP, k_TOP, k_BTM, k_SHOE, k_ACC, k_OUTER, k_INNER, k_UW, k_SK, k_SPD, k_HND,
        k_HIDE_ART, k_HIDE_ALT, k_HIDE_ARB, k_HIDE_ALB, k_HIDE_LR, k_HIDE_LL, k_HIDE_H, k_HIDE_B, k_HIDE_HF, k_HIDE_HB,
        k_PRI_ACC, k_PRI_OUTER, k_PRI_INNER, k_PRI_UW, k_PRI_NORMAL,
        k_HIDE_EA, k_HIDE_EYE, k_HIDE_MT, k_HIDE_NS, k_HIDE_EYB, k_HIDE_UNDER_WEAR_TOP, k_HIDE_UNDER_WEAR_BTM, k_MAX,

        /// <summary>Covers the top of the head: hair that is piled up there shows the way it is worn under a hat.</summary>
        k_HAT,
    }

    [FromTemplate] FlagType[] m_FlagList = [];
    [FromTemplate] Color m_ColorHcA = new(0.5f, 0.5f, 0.5f);
    [FromTemplate] Color m_ColorHcB = Color.Black;

    public IReadOnlyList<FlagType> flagList => m_FlagList;
    public Color colorHcA => m_ColorHcA;
    public Color colorHcB => m_ColorHcB;

    /// <summary>The item's kind for those who hold only its objects.</summary>
    public AvorinItemType ItemTypeFB { get; internal set; }
}
