namespace Varnel.Ostrel.Server.Friends;

using Varnel.Ostrel.Server.World;

/// <summary>A yell that its owner has received.</summary>
public sealed class Yell : Document
{
    public long From { get; set; }
    public DateOnly SentOn { get; set; }
    public DateOnly? CollectedOn { get; set; }
}
