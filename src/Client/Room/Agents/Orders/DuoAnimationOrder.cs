namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Proto;

/// <param name="Animations">A list for each avatar.</param>
public sealed record DuoAnimationOrder(AnimationType[][] Animations) : IDuoOrder
{
    /// <summary>One animation for each avatar.</summary>
    public DuoAnimationOrder(params AnimationType[] types) : this(Array.ConvertAll(types, type => new[] { type })) { }

    /// <summary>The same animation for all.</summary>
    public DuoAnimationOrder(AnimationType type, int count = 2) : this(Enumerable.Repeat(type, count).ToArray()) { }

    public IOrder? ToSingle(int index) => index < Animations.Length ? new AnimationOrder(OrderType.DuoAnimation, Animations[index]) : null;
}
