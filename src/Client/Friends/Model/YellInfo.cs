namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto.VoziYell;

/// <summary>A yell that was received, or the chance to send one.</summary>
public sealed class YellInfo
{
    public YellInfo(SendInfo info)
    {
        ReceivedYell = info.ReceivedYell;
        ButtonStatus.Value = info.ButtonStatus;
    }

    public YellInfo(ReceiveInfo info)
    {
        YellId = info.YellId;
        Received.Value = info.Received;
        CanReceive.Value = true;
        ReceiveVozi = info.ReceiveVozi;
        CanReturn.Value = info.CanReturn;
    }

    public string? YellId { get; }
    public Property<bool> Received { get; } = new(false);
    public Property<bool> CanReceive { get; } = new(false);
    public int ReceiveVozi { get; }

    /// <summary>This friend has yelled at the player.</summary>
    public bool ReceivedYell { get; }

    public Property<bool> CanReturn { get; } = new(false);
    public Property<SendButtonStatus> ButtonStatus { get; } = new(SendButtonStatus.CanNotSend);
}
