namespace Varnel.Ostrel.Room;

public static class OrderReasonExtension
{
    public static bool IsOpeable(this OrderReason reason) => reason == OrderReason.Operate;

    /// <summary>The menus also work while the avatars try out a piece of furniture.</summary>
    public static bool IsUiOpeable(this OrderReason reason) => reason is OrderReason.Operate or OrderReason.FureaiPreview;

    public static bool NotOperate(this OrderReason reason) => reason != OrderReason.Operate;
}
