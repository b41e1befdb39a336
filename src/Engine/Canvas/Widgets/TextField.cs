namespace Engine;

/// <summary>A widget that takes typed text. Tab leads from one to the next, and Enter presses its <see cref="Confirm"/> button.</summary>
public abstract class TextField : Widget
{
    /// <summary>While this button is greyed, Enter goes on to the next field.</summary>
    [FromTemplate] public Button? Confirm { get; set; }

    /// <summary>Opens the keyboard for this field.</summary>
    public abstract void Focus();

    /// <summary>While the field is edited, a drag selects text.</summary>
    public override bool Drags(Vector2 way) => Keyboard.Edits(Node);

    public override void OnDrag(Touch touch) => Keyboard.Drag(touch.Point);

    /// <summary>Goes through the fields that a finger could reach, in reading order and round again.</summary>
    internal static bool FocusNext(TextField? from, bool backwards)
    {
        var fields = Sight.Of(node => node.Get<TextField>() is { On: true, Interactable: true })
            .Where(seen => seen.TouchPoint() is not null)
            .OrderByDescending(seen => MathF.Round(seen.Area.Top)).ThenBy(seen => seen.Area.Left)
            .Select(seen => seen.Node.Get<TextField>()!)
            .ToList();
        if (fields.Count == 0) return false;
        if (backwards) fields.Reverse();

        fields[(fields.IndexOf(from!) + 1) % fields.Count].Focus();
        return true;
    }

    /// <summary>Enter has closed the keyboard.</summary>
    internal async Task SubmitAsync()
    {
        if (Confirm is null) return;

        // The field takes over the text first, and its screen decides whether the button may be pressed.
        await Wait.Frames(2, Gone);
        if (Confirm is { Interactable: true, Node.Running: true }) Confirm.OnClick(Touches.Last);
        else if (Keyboard.Current is null) FocusNext(this, backwards: false);
    }
}
