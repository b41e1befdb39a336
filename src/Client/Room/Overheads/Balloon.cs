namespace Varnel.Ostrel.Room;

/// <summary>A speech balloon in the room. Its animator opens and closes it; it takes taps only while it stands open.</summary>
public sealed class Balloon : Component
{
    [FromTemplate] Node iconOn = null!;
    [FromTemplate] Node iconOff = null!;

    public bool IsIdle => Animator.Now().Name == "Idle";
    public bool IsHidden => Animator.Now().Name == "Hide";

    /// <summary>From its tip to its upper edge.</summary>
    public float Height => Node.Find("body/caption") is { Active: true } ? 180 : 164;

    Animator Animator => field ??= Node.Get<Animator>()!;

    public void Show(bool show) => Animator.Set("show", show);

    /// <summary>A balloon whose action isn't possible now looks pale.</summary>
    public void SetPossible(bool possible)
    {
        iconOn.Active = possible;
        iconOff.Active = !possible;
    }

    public void Tap() => Animator.Trigger("tap");

    /// <summary>A closed balloon shows itself for a moment.</summary>
    public void Peep() => Animator.Trigger("peep");

    public void FadeOut() => Animator.Trigger("fadeout");

    public bool IsHit(Camera camera, Vector2 screenPoint) => IsIdle && Node.Get<RectHolder>()!.IsHit(camera, screenPoint);
}
