namespace Varnel.Ostrel;

/// <summary>A text panel outside the stack of screens. There is only one; it outlives its scene and waits out of sight.</summary>
public sealed class PopupPanel : Component
{
    static readonly Vector3 OutOfSight = new(4500, 0, 0);

    public static PopupPanel? Instance { get => field.Live(); private set; }

    public void OpenPopup(string text)
    {
        Node.Position = Vector3.Zero;
        Node.Search("PopupTextPanel")!.Below<Label>(sleeping: true)[0].Text = text;
    }

    public void OnClickClosePanel() => Node.Position = OutOfSight;

    protected override void OnCreate()
    {
        if (Instance != null)
        {
            Node.Destroy();
            return;
        }

        Instance = this;
        Node.KeepAcrossScenes();
    }
}
