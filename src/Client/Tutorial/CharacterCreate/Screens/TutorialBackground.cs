namespace Varnel.Ostrel.CharacterCreate;

/// <summary>A meadow or the new room, behind a camera's picture of the avatars.</summary>
[Screen(SubLayerType.TutorialBackground, LayerType.Back)]
public sealed class TutorialBackground : AbstractSubLayer
{
    [FromTemplate] Picture rawImage = null!;
    [FromTemplate] Node[] meadow = [];
    [FromTemplate] Node room = null!;
    [FromTemplate] Q7Button confirmButton = null!;

    Action? onConfirm;

    public override bool IgnoreBack => true;

    /// <param name="onConfirm">Without it there is no button.</param>
    public void Setup(RenderTarget renderTexture, Action? onConfirm = null)
    {
        this.onConfirm = onConfirm;
        rawImage.Source = renderTexture;
        confirmButton.Node.Active = onConfirm != null;
    }

    /// <summary>The room is a whole picture, which takes the meadow's place.</summary>
    public void ShowRoom(bool show)
    {
        room.Active = show;
        foreach (var part in meadow) part.Active = !show;
    }

    protected override void OnCreate() => confirmButton.Clicked.Subscribe(_ => onConfirm?.Invoke()).AddTo(this);
}
