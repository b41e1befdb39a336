namespace Varnel.Ostrel.Tutorial;

/// <summary>
/// What narration asks the player to tap. A tap on it while the last page is still open counts for both: the page closes, and the goal is
/// pressed as soon as the guide has freed it.
/// </summary>
/// <param name="isAt">Whether a finger there means it.</param>
/// <param name="isFree">Whether a finger there reaches it by now.</param>
public sealed class TapGoal(Func<Vector2, bool> isAt, Func<Vector2, bool> isFree)
{
    /// <summary>A guide frees its goal sooner. What stays locked is left to another tap.</summary>
    const double Patience = 1;

    /// <summary>The player has tapped it before the narration had gone.</summary>
    public bool IsMeant { get; private set; }

    /// <summary>Whoever has read enough may tap it before the last page.</summary>
    public bool CountsEarly { get; private init; }

    /// <summary>All that can be pressed on these nodes, which are looked up at the tap.</summary>
    public static TapGoal On(Func<IEnumerable<Node?>> nodes, bool countsEarly = false)
    {
        return new(
            // A caption may hang out of its button.
            point => Widgets().SelectMany(widget => widget.Node.Below<Drawable>())
                .Any(part => part.Node is Box { Running: true } box && box.Covers(point)),
            point => Widget.At(point) is { Interactable: true } widget && Widgets().Contains(widget))
        { CountsEarly = countsEarly };

        IEnumerable<Widget> Widgets() =>
            nodes().SelectMany(node => node.Live()?.Below<Widget>() ?? []).Where(widget => widget is not ScrollView);
    }

    public static TapGoal On(Node? node) => On(() => [node]);

    public bool IsAt(Vector2 point) => isAt(point);

    /// <summary>Presses it when the narration has gone. Until then nothing else takes taps, or a hasty finger would press it twice.</summary>
    public async Task PressAsync(Vector2 point, TutorialMessagePopup narration)
    {
        IsMeant = true;
        var shield = new Box("shield", narration.Node.Parent);
        shield.Stretch();
        var cover = shield.Add<Image>();
        cover.Color = Color.None;
        try
        {
            await narration.WaitClosedAsync(shield.Gone);
            for (var end = Time.Now + Patience; Time.Now < end; await Wait.Frames(1, shield.Gone))
            {
                cover.Hits = false;
                if (isFree(point) && !Q7Button.AnyProcess)
                {
                    Touches.Tap(point);
                    return;
                }
                // Something else has spoken up, and wants an answer first.
                if (Widget.At(point) is { } other && shield.Parent!.Below<Widget>().Contains(other)) return;

                cover.Hits = true;
            }
        }
        finally
        {
            shield.Destroy();
        }
    }
}
