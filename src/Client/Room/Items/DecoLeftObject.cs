namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Proto.Master;

/// <summary>
/// The left decoration, which stands for the room's music: a balloon shows the tune, and a player moves while there is one.
/// </summary>
public sealed class DecoLeftObject : PotObject
{
    const string PlayingState = "deco_left_has_sound_item", SilentState = "deco_left_no_sound_item";

    DecoLeftOverhead? overhead;
    CancellationTokenSource? fadeOut;

    /// <summary>What was asked for while the object was hidden.</summary>
    Action? deferredStatus;

    int? deferredFadeOut;

    public void CreateDecoration(DecoLeftOverhead overheadTemplate)
    {
        overhead = overheadTemplate.Clone(Node);
        overhead.Node.Position = IconPlace;
        overhead.ShowIcon(false);
    }

    /// <summary>Sets the tune; the balloon shows it when it next appears.</summary>
    public void UpdatePotSceneStatus(ClientItemMst? currentItem)
    {
        if (Node.Running) UpdateShopScenePlayerItem(currentItem);
        else deferredStatus = () => UpdateShopScenePlayerItem(currentItem);
    }

    public void UpdatePotLayoutSceneStatus(ClientItemMst? currentItem) => UpdatePotSceneStatus(currentItem);

    public void UpdateShopScenePlayerItem(ClientItemMst? currentItem)
    {
        overhead?.SetType(DecoLeftOverhead.DecoLeftUIType.SoundItem, currentItem);
        SetPlayerItemAnim(hasSoundItem: currentItem is not null);
    }

    /// <summary>Decorations that aren't players keep their own animation.</summary>
    public void SetPlayerItemAnim(bool hasSoundItem)
    {
        if (TryGetAnimator(out var animator) && animator.Now().Name is PlayingState or SilentState)
            animator.Play(hasSoundItem ? PlayingState : SilentState);
    }

    public void ShowIcon(bool show) => overhead?.ShowIcon(show);

    public void HideIcon(bool hide) => overhead?.HideIcon(hide);

    public void PeepIcon() => overhead?.PeepIcon();

    public bool IsOverheadHit(Camera camera, Vector2 screenPoint) => overhead?.IsHit(camera, screenPoint) ?? false;

    /// <summary>Replaces a fade-out that is still waiting.</summary>
    public void FadeOutIcon(int fadeOutAfterMilSec)
    {
        CancelFadeOut();
        if (!Node.Running)
        {
            deferredFadeOut = fadeOutAfterMilSec;
            return;
        }
        fadeOut = new();
        FadeOutAsync(fadeOutAfterMilSec, fadeOut.Token).Forget(fadeOut.Token);
    }

    public void CancelFadeOut() => fadeOut?.Cancel();

    protected override void OnEnable()
    {
        if (deferredStatus is null) return;

        deferredStatus();
        if (deferredFadeOut is { } delay) FadeOutIcon(delay);
        deferredStatus = null;
        deferredFadeOut = null;
    }

    protected override void OnDestroy() => CancelFadeOut();

    async Task FadeOutAsync(int milliseconds, CancellationToken token)
    {
        await Wait.Seconds(milliseconds / 1000.0, token);
        overhead?.FadeOutIconAsync().Forget(overhead.Gone);
    }
}
