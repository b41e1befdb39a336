namespace Varnel.Ostrel.Friends;

/// <summary>The stars that fly from a button when a yell or like is sent. Its node sleeps in between.</summary>
public sealed class YellEffect : Component
{
    const double Seconds = 1;

    double endsAt;

    public void Play()
    {
        endsAt = Time.Now + Seconds;
        Node.Active = false;
        Node.Active = true;
    }

    protected override void OnUpdate() => Node.Active = Time.Now < endsAt;
}
