namespace Varnel.Ostrel.Dressup;

/// <summary>Tells a group menu's animator whether the menu is there for saving.</summary>
public sealed class DressupCoordGroupMenu : Component
{
    [FromTemplate] bool saveMode = true;

    public bool SaveMode
    {
        get => saveMode;
        set
        {
            saveMode = value;
            Node.Get<Animator>()?.Set("save", value);
        }
    }

    protected override void OnEnable() => SaveMode = saveMode;
}
