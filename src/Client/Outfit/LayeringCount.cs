namespace Varnel.Ostrel.Outfit;

/// <summary>How many items of each layered kind an avatar may wear. The player's limits are copied, not followed.</summary>
public sealed record LayeringCount(int Makeup, int HairAcc, int Acc)
{
    public LayeringCount(IUserMaxCount limits)
        : this(limits.MakeupLayering.CurrentValue, limits.HairAccLayering.CurrentValue, limits.AccLayering.CurrentValue) { }

    public int Inner => 3;
    public int Outer => 3;
}
