/*
 * Looks for the parts listed under an accessory type in the clip's name, minding case.
 * "pose_lb_hide" hides left and back, but not right; a type without an entry is never hidden.
 */
namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto;

/// <summary>Parts of a pose clip's name that tell which accessories its avatar puts aside.</summary>
public static class PhotoHideFlags
{
    public const string Left = "_l_hide";
    public const string Right = "_r_hide";
    public const string Back = "_b_hide";
    public const string LeftRight = "_lr_hide";
    public const string LeftBack = "_lb_hide";
    public const string RightBack = "_rb_hide";
    public const string LeftRightBack = "_lrb_hide";

    /// <summary>
    /// "_lb_hide" contains neither "_l_hide" nor "_b_hide", so a combination must stand under each
    /// type it hides.
    /// </summary>
    static readonly Dictionary<ItemType, string[]> flags = new()
    {
        [ItemType.AccessoryLeft] = [Left, LeftRight, LeftBack, LeftRightBack],
        [ItemType.AccessoryRight] = [Right, LeftRight, RightBack, LeftRightBack],
        [ItemType.AccessoryBack] = [Back, LeftBack, RightBack, LeftRightBack],
    };

    public static bool Hides(string clipName, ItemType type) => flags.GetValueOrDefault(type, []).Any(clipName.Contains);
}
