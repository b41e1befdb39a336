namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Proto;

/// <summary>Plays animations one after another. Personality and random orders may leave the choice to the agent.</summary>
public sealed record AnimationOrder(OrderType Type, params AnimationType[] Animations) : IOrder
{
    public AnimationOrder(AnimationType animation) : this(OrderType.Animation, animation) { }

    public bool Loop { get; init; }
}
