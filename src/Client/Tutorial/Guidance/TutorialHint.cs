namespace Varnel.Ostrel.Tutorial;

/// <summary>
/// A word in passing. It holds nobody up: the next touch or key sends it away, and does what it would have done without it. Only a tap on
/// the words themselves goes no further.
/// </summary>
[Screen(SubLayerType.TutorialHint, LayerType.Middle, LayerStyle.Toast, Overlap = true)]
public sealed class TutorialHint : AbstractSubLayer
{
    /// <summary>A touch so soon was made before the eye could see the hint.</summary>
    const double SeenAfter = 0.6;

    /// <summary>Nobody has read the words sooner.</summary>
    const double ReadAfter = 1.2;

    /// <summary>From the target's edge to the arrow's middle.</summary>
    const float ArrowDistance = 44;

    /// <summary>Clear of the banners over the room's tabs.</summary>
    const float RaisedHeight = 440;

    /// <summary>What the mark of an offer needs below the words.</summary>
    const float MarkHeight = 40;

    [FromTemplate] Box speechBox = null!, arrow = null!, more = null!;
    [FromTemplate] Label messageText = null!;

    double appearedAt = double.PositiveInfinity;
    float? top;
    bool isAsked;

    public override bool IgnoreBack => true;

    /// <summary>A tap on the words asks for more.</summary>
    public bool IsOffer { get; private set; }

    /// <summary>It was touched away before anybody could read it.</summary>
    public bool IsMissed { get; private set; }

    /// <summary>Leaves the room's banners and tabs free.</summary>
    public void Raise() => speechBox.Shift = speechBox.Shift with { Y = RaisedHeight };

    /// <param name="top">From the screen's upper edge to the words.</param>
    public void MoveTo(float top) => this.top = top;

    /// <summary>Whether the player wants to hear more. Any other tap goes on.</summary>
    /// <inheritdoc cref="Setup"/>
    public async Task<bool> OfferAsync(string message, Box? target = null, AbstractSubLayer? page = null)
    {
        IsOffer = more.Active = true;
        Setup(message, target, page);
        await WaitClosingAsync(Gone);
        return isAsked;
    }

    /// <param name="target">A button of the room's header or footer, at which an arrow points.</param>
    /// <param name="page">The screen that the words are about. They go with it: a hasty touch may close it before they can be seen.</param>
    public void Setup(string message, Box? target = null, AbstractSubLayer? page = null)
    {
        if (IsOffer) messageText.Box.OffsetMin += new Vector2(0, MarkHeight);
        var margin = speechBox.Rect.Height - messageText.Box.Rect.Height;
        messageText.Text = message.Replace("<b>", "<color=rose-dark><b>").Replace("</b>", "</b></color>");
        speechBox.Grow = speechBox.Grow with { Y = messageText.WantedHeight + margin };
        if (top != null) speechBox.Shift = speechBox.Shift with { Y = Box.Rect.Height - top.Value - speechBox.Rect.Height };
        if (target != null) PointAt(target);
        LeaveAsync(page).Forget(Gone);
    }

    protected override async Task OnOpen()
    {
        await WaitForRestAsync();
        appearedAt = Time.Now;
        await base.OnOpen();
    }

    protected override Task OnClose(bool force)
    {
        IsMissed = !isAsked && Time.Now < appearedAt + ReadAfter;
        return base.OnClose(force);
    }

    void PointAt(Box target)
    {
        arrow.Active = true;
        if (target.WorldCenter.Y < Box.WorldCenter.Y)
        {
            arrow.WorldPosition = target.ToWorld(new(target.Rect.Center.X, target.Rect.Max.Y, 0));
            arrow.Shift += new Vector2(0, ArrowDistance);
        }
        else
        {
            // Captions hang below the header's buttons.
            arrow.WorldPosition = target.ToWorld(new(target.Rect.Min.X, target.Rect.Center.Y, 0));
            arrow.Shift -= new Vector2(ArrowDistance, 0);
            arrow.Angles = new(0, 0, 90);
        }
    }

    async Task LeaveAsync(AbstractSubLayer? page)
    {
        await Wait.Until(() => Time.Now >= appearedAt + SeenAfter || HasPageGone(), Gone);

        // From now on a tap on the words means them, and not what they cover.
        speechBox.Get<Image>()!.Hits = true;
        speechBox.Get<Q7Button>()!.Clicked.Subscribe(_ => isAsked = true).AddTo(this);
        var seen = Time.Now;
        await Wait.Until(() => Touches.LastUse > seen && Touches.Now.Count == 0 || HasPageGone(), Gone);
        Close();

        bool HasPageGone() => page != null && page.Live() is not { IsClosing: false };
    }
}
