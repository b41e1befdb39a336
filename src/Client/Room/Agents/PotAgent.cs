namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Avatar;

/// <summary>
/// Carries out one order at a time. A new order ends the running action first, and takes the place of one that waits for that.
/// </summary>
public abstract class PotAgent(PotCellObject body) : IPotAgent
{
    Action? waitingOrder;

    /// <summary>It has nothing to do.</summary>
    public bool IsEmpty => !IsActing && waitingOrder is null;

    /// <summary>Of the last action, even if that is over.</summary>
    public OrderType CurrentOrder => CurrentAction?.Type ?? OrderType.Empty;

    public Vector2Int CellPosition => body.CellPosition;

    public Vector3 Position => body.Node.WorldPosition;
    public abstract AvorinDef.Direction Direction { get; }

    protected IAgentAction? CurrentAction { get; set; }
    protected CancellationToken Gone => body.Gone;

    bool IsActing => CurrentAction is { Disposed: false };

    /// <summary>A roll to compare with a chance in percent.</summary>
    public static int GetRandomValue() => Dice.Next(0, 100);

    /// <inheritdoc cref="PersonalityConfig.GetRandomValue"/>
    public static int GetRandomValue(int min, int max, int ignore) => PersonalityConfig.GetRandomValue(min, max, ignore);

    public abstract void Orderd(IOrder order, Action? onFinish = null);

    /// <summary>Ends what it does. A seated avatar is empty only once it has stood up.</summary>
    public void Cancel() => Interrupt(static () => { }, rests: true);

    /// <param name="rests">The next action plays no animation, so a walk's steps must not go on.</param>
    protected void Interrupt(Action next, bool rests)
    {
        if (rests && IsActing && CurrentOrder == OrderType.Move) PlayIdle();
        CurrentAction?.Dispose();

        var waits = waitingOrder is not null;
        waitingOrder = next;
        if (!IsActing) BeginWaitingOrder();
        else if (!waits) BeginLaterAsync().Forget(Gone);
    }

    protected abstract void PlayIdle();

    async Task BeginLaterAsync()
    {
        await Wait.Until(() => !IsActing || waitingOrder is null, Gone);
        BeginWaitingOrder();
    }

    void BeginWaitingOrder()
    {
        var begin = waitingOrder;
        waitingOrder = null;
        begin?.Invoke();
    }
}
