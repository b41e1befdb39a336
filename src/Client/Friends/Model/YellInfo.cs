namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto.VoziYell;

/// <summary>A yell that was received, or the chance to send one. Whether one can be sent now is the <see cref="Relation"/>'s.</summary>
public sealed class YellInfo
{
    public YellInfo(SendInfo info) => ReceivedYell = info.ReceivedYell;

    /// <param name="left">How many yells can still be collected today.</param>
    public YellInfo(ReceiveInfo info, Observable<int> left)
    {
        YellId = info.YellId;
        Received.Value = info.Received;
        CanReceive = left.Select(count => count > 0);
        ReceiveVozi = info.ReceiveVozi;
    }

    public string? YellId { get; }
    public Property<bool> Received { get; } = new(false);
    public Observable<bool> CanReceive { get; } = Observable.Return(false);
    public int ReceiveVozi { get; }

    /// <summary>This friend has yelled at the player.</summary>
    public bool ReceivedYell { get; }
}
