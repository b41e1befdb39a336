namespace Varnel.Ostrel.Avatar;

/// <summary>Gives a picture of a room piece another drawing order than the piece's.</summary>
public sealed class OrderExtension : Component
{
    public enum OrderType
    {
        OrderNone, OrderImmediate, OrderOffset, OrderSky, OrderSkyDecoBottom, OrderSkyTop, OrderFence, OrderGround, OrderRug, OrderTree,
        OrderBed, OrderToilet, OrderBath, OrderPot, OrderDecoRight, OrderDecoLeft, OrderDecoCenter, OrderFrame, OrderMax,
    }

    [FromTemplate] public OrderType orderType;
    [FromTemplate] public int offsetValue;
    [FromTemplate] public int immediateValue;
}
