namespace Varnel.Ostrel.Avatar;

// The names are a contract with the art. A is an arm, L a leg, EA an ear; then come left or right and top or bottom.
// "b_" is a bone, "m_" a mesh, and "s_" gives a node another depth than its bone's. "Down" is the front view, "Up" the back.
public static partial class AvorinDef
{
    public const string LeftDown = "left_down", LeftUp = "left_up", RightDown = "right_down", RightUp = "right_up";
    public const string PrefixRightDown = "rd", PrefixRightUp = "ru";
    public const string BoneRoot = "bone", MeshRoot = "mesh", Storage = "items", Collider = "collider", ActionBone = "b_Action";
    public const string IK_Root = "IK", IK_CCD_ALB = "IK_ALB", IK_CCD_ARB = "IK_ARB", IK_CCD_uALB = "IK_uALB", IK_CCD_uARB = "IK_uARB";

    public const string BoneDownBody = "b_B", BoneDownBody_S = "s_B", BoneDownHead = "b_H", BoneDownHead_S = "s_H", BoneDownALT = "b_ALT";
    public const string BoneDownALT_S = "s_ALT", BoneDownALB = "b_ALB", BoneDownALB_S = "s_ALB", BoneDownART = "b_ART";
    public const string BoneDownART_S = "s_ART", BoneDownARB = "b_ARB", BoneDownARB_S = "s_ARB", BoneDownLL = "b_LL";
    public const string BoneDownLL_S = "s_LL", BoneDownLR = "b_LR", BoneDownLR_S = "s_LR", BoneDownFAB_S = "s_FAB", BoneDownEAL = "b_EAL";
    public const string BoneDownEAR = "b_EAR", BoneDownFace = "b_F", BoneDownFrame = "b_Frame", BoneDownVF = "b_VF";
    public const string BoneDownEYB_L = "b_EYB_L", BoneDownEYB_R = "b_EYB_R", BoneDownNS = "b_NS", BoneDownNS_S = "s_NS";
    public const string BoneDownEYE_L = "b_EYE_L", BoneDownEYE_R = "b_EYE_R", BoneDownEYE_S = "s_EYE", BoneDownMT = "b_MT";
    public const string BoneDownMT_S = "s_MT", BoneDownCK = "b_CK", BoneDownCK_S = "s_CK", BoneDownF4 = "b_face4", BoneDownF5 = "b_face5";
    public const string BoneDownF6 = "b_face6", BoneDownARFBCL = "s_ARFBCL", BoneDownBCL = "s_BCL", BoneDownEXT_BF = "s_EXT_BF";
    public const string BoneDownEXT_uBF = "s_EXT_uBF", BoneDownFHR = "s_FHR", BoneDownFuHR = "s_FuHR";

    public const string BoneUpBody = "b_uB", BoneUpBody_S = "s_uB", BoneUpHead = "b_uH", BoneUpHead_S = "s_uH", BoneUpALT = "b_uALT";
    public const string BoneUpALT_S = "s_uALT", BoneUpALB = "b_uALB", BoneUpALB_S = "s_uALB", BoneUpART = "b_uART";
    public const string BoneUpART_S = "s_uART", BoneUpARB = "b_uARB", BoneUpARB_S = "s_uARB", BoneUpLL = "b_uLL", BoneUpLL_S = "s_uLL";
    public const string BoneUpLR = "b_uLR", BoneUpLR_S = "s_uLR", BoneUpFAB_S = "s_uFAB", BoneUpEAL = "b_uEAL", BoneUpEAR = "b_uEAR";
    public const string BoneUpFace = "b_uF", BoneUpFrame = "b_uFrame", BoneUpARFBCL = "s_uARFBCL", BoneUpBCL = "s_uBCL";
    public const string BoneUpEXT_BF = "s_uEXT_BF", BoneUpEXT_uBF = "s_uEXT_uBF", BoneUpBHR = "s_BHR", BoneUpBuHR = "s_BuHR";

    public const string MeshDownBody = "m_B", MeshDownALT = "m_ALT", MeshDownALB = "m_ALB", MeshDownART = "m_ART", MeshDownARB = "m_ARB";
    public const string MeshDownLL = "m_LL", MeshDownLR = "m_LR", MeshDownEAL = "m_EAL", MeshDownEAR = "m_EAR", MeshDownFace = "m_F";
    public const string MeshDownEYE_L = "m_EYE_L_", MeshDownEYE_R = "m_EYE_R_", MeshDownEYB_L = "m_EYB_L_", MeshDownEYB_R = "m_EYB_R_";
    public const string MeshDownMT = "m_MT_", MeshDownNS = "m_NS", MeshDownCK = "m_CK", MeshDownFHR = "m_FHR", MeshDownFuHR = "m_FuHR";
    public const string MeshDownFuHR2 = "m_FuHR2", MeshDownFHR2 = "m_H";

    public const string MeshUpBody = "m_uB", MeshUpALT = "m_uALT", MeshUpALB = "m_uALB", MeshUpART = "m_uART", MeshUpARB = "m_uARB";
    public const string MeshUpLL = "m_uLL", MeshUpLR = "m_uLR", MeshUpEAL = "m_uEAL", MeshUpEAR = "m_uEAR", MeshUpFace = "m_uF";
    public const string MeshUpBHR = "m_BHR", MeshUpBuHR = "m_BuHR", MeshUpBuHR2 = "m_BuHR2", MeshUpBHR2 = "m_uH";

    /// <summary>Parts of a mesh's name: it has layer flags; it shows only while the avatar stands; only while it sits.</summary>
    public const string MeshMultiLayer = "Lyr_", MeshStand = "_stand", MeshSit = "_sit";

    /// <summary>Likewise for hair: it shows only while no hat is worn; only under a hat.</summary>
    public const string MeshBare = "_bare", MeshTucked = "_tucked";

    // Depths, seen from the body: smaller is nearer.
    public const float BoneZ_EXT_BF = -0.6f, BoneZ_ALB = -0.5f, BoneZ_ALT = -0.4f, BoneZ_FHR = -0.3f, BoneZ_H = -0.2f, BoneZ_LL = -0.1f;
    public const float BoneZ_B = 0f, BoneZ_LLsk = 0.1f, BoneZ_LR = 0.2f, BoneZ_ARFBCL = 0.3f, BoneZ_ARB = 0.4f, BoneZ_ART = 0.5f;
    public const float BoneZ_BCL = 0.6f, BoneZ_FuHR = 0.7f, BoneZ_EXT_uBF = 0.8f, BoneZ_ALHand = -0.55f, BoneZ_ARHand = 0.35f;
    public const float BoneZ_SDW = 0.9f, BoneZ_FAB = -0.28f, BoneZ_CK = -0.23f, BoneZ_MT = -0.25f, BoneZ_EYE = -0.26f, BoneZ_NS = -0.27f;

    public const float BoneZ_uEXT_uBF = -0.5f, BoneZ_BuHR = -0.4f, BoneZ_uALB = -0.3f, BoneZ_uALT = -0.2f, BoneZ_uLL = -0.1f;
    public const float BoneZ_uB = 0f, BoneZ_uLLsk = 0.1f, BoneZ_uLR = 0.2f, BoneZ_uH = 0.3f, BoneZ_uARFBCL = 0.4f, BoneZ_uARB = 0.5f;
    public const float BoneZ_uART = 0.6f, BoneZ_uBCL = 0.7f, BoneZ_BHR = 0.8f, BoneZ_uEXT_BF = 0.9f, BoneZ_uALHand = -0.35000002f;
    public const float BoneZ_uARHand = 0.45f, BoneZ_uSDW = 1f, BoneZ_uFAB = -0.25f;

    /// <summary>The bones that take an item's nodes. A node belongs to the first one whose name its own contains.</summary>
    public static IReadOnlyList<string> BoneNameList { get; } =
    [
        BoneDownEAL, BoneDownEAR, BoneDownLL, BoneDownLR, BoneDownEYB_L, BoneDownEYB_R, BoneDownNS,
        BoneDownEYE_L, BoneDownEYE_R, BoneDownMT, BoneDownCK, BoneDownFrame, BoneDownVF, BoneDownFace,
        BoneDownF4, BoneDownF5, BoneDownF6, BoneDownHead, BoneDownALB, BoneDownARB, BoneDownALT,
        BoneDownART, BoneDownBody, BoneUpEAL, BoneUpEAR, BoneUpLL, BoneUpLR, BoneUpFrame,
        BoneUpFace, BoneUpHead, BoneUpALB, BoneUpARB, BoneUpALT, BoneUpART, BoneUpBody,
    ];
}
