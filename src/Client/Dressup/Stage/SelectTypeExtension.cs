namespace Varnel.Ostrel.Dressup;

using static SelectType;

public static class SelectTypeExtension
{
    /// <summary>The avatars are numbered 1 and 2. This number stands for both of them.</summary>
    public const int BothAvatars = 3;

    public static int ToAvorinIndex(this SelectType type) => type switch
    {
        SelectA or MakeupSelectA => 1,
        SelectB or MakeupSelectB => 2,
        Wearing or BodyScale => BothAvatars,
        _ => 0,
    };

    public static bool IsMakeup(this SelectType type) => type is MakeupSelectA or MakeupSelectB;

    /// <summary>The selection of one avatar, as a tab shows it.</summary>
    public static SelectType SelectAvorin(this MainCategory tab, int avorinIndex) => tab is MainCategory.FACE or MainCategory.MAKEUP
        ? avorinIndex == 1 ? MakeupSelectA : MakeupSelectB
        : avorinIndex == 1 ? SelectA : SelectB;
}
