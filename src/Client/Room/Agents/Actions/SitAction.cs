namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>Sits down, rests and stands up. Even when cancelled it ends only once the avatar stands.</summary>
public sealed class SitAction : IAgentAction
{
    /// <summary>An animation that another one replaces never reports its end.</summary>
    const double LongestStandUp = 3;

    readonly Avorin self;
    AnimationType state = AnimationType.SitDown;
    IDisposable? timer;

    public SitAction(Avorin self, SitOrder order)
    {
        this.self = self;
        self.Animation.Play(AnimationType.SitDown, ActionComponent.BlendTime, loop: false, () =>
        {
            if (state != AnimationType.SitDown) return;
            state = AnimationType.Sitting;
            TimeExtension(order.Duration);
        });
    }

    public OrderType Type => OrderType.Sit;
    public bool Disposed { get; private set; }

    /// <summary>A seated avatar stays for this many seconds from now.</summary>
    public void TimeExtension(float time)
    {
        if (state != AnimationType.Sitting) return;

        self.Animation.Play(AnimationType.Sitting, blendTime: 0, loop: true);
        After(time, Dispose);
    }

    public void Dispose()
    {
        if (state == AnimationType.StandUp) return;

        state = AnimationType.StandUp;
        After(LongestStandUp, End);
        self.Animation.Play(AnimationType.StandUp, blendTime: 0, loop: false, End);
    }

    void End()
    {
        timer?.Dispose();
        Disposed = true;
    }

    void After(double seconds, Action action)
    {
        timer?.Dispose();
        timer = Observable.Timer(TimeSpan.FromSeconds(seconds), self.Gone).Subscribe(_ => action());
    }
}
