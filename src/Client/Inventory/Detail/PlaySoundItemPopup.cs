/*
 * Shows play and pause buttons and a progress slider, and leaves the sound itself to callbacks.
 * OnOpen wires the controls, while Setup stores the callbacks and starts playing. The owner feeds
 * progress in through UpdatePlayingSoundItemProgress. Dragging the slider during play suspends
 * IsPlaying until it is released, so the owner can tell when the slider belongs to the player.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto.Master;

/// <summary>A small player for listening to a music item.</summary>
[Screen(SubLayerType.PlaySoundItemPopup, LayerType.Middle, LayerStyle.Popup)]
public sealed class PlaySoundItemPopup : AbstractSubLayer
{
    [FromTemplate] CommonItem commonItem = null!;
    [FromTemplate] Label itemName = null!;
    [FromTemplate] Q7Button playBtn = null!;
    [FromTemplate] Q7Button pauseBtn = null!;
    [FromTemplate] Slider slider = null!;

    /// <summary>
    /// True only for a drag that interrupted playing, so EndDrag knows whether to resume.
    /// </summary>
    bool isDragPlaying;
    Action? onPlaySoundItem, onPauseSoundItem, onDragPlaying, onEndDragPlaying, onClose;

    /// <summary>The music plays and the slider follows it.</summary>
    public bool IsPlaying { get; private set; }
    public float CurrentSliderProgress => slider.Value;

    /// <summary>Fills the popup and starts playing.</summary>
    public void Setup(
        ClientItemMst soundItemMst, Action? onPlaySoundItem, Action? onPauseSoundItem, Action? onDragPlaying, Action? onEndDragPlaying,
        Action? onClose)
    {
        // The callbacks must be stored before SetPlaying below, which invokes onPlaySoundItem at
        // once.
        this.onPlaySoundItem = onPlaySoundItem;
        this.onPauseSoundItem = onPauseSoundItem;
        this.onDragPlaying = onDragPlaying;
        this.onEndDragPlaying = onEndDragPlaying;
        this.onClose = onClose;
        commonItem.Setup(soundItemMst, onSelect: null, Size.X192);
        itemName.Text = soundItemMst.Name;
        UpdatePlayingSoundItemProgress(0);
        SetPlaying(true);
    }

    /// <summary>
    /// Set quietly because BeginDrag listens to slider.Changed: a progress update taken for a drag
    /// would suspend playing.
    /// </summary>
    public void UpdatePlayingSoundItemProgress(float normalizedProgress) => slider.Set(normalizedProgress, quiet: true);

    protected override Task OnOpen()
    {
        playBtn.Clicked.Subscribe(_ => SetPlaying(true)).AddTo(this);
        pauseBtn.Clicked.Subscribe(_ => SetPlaying(false)).AddTo(this);
        slider.Changed.Subscribe(_ => BeginDrag()).AddTo(this);
        slider.Released.Subscribe(_ => EndDrag()).AddTo(this);
        return base.OnOpen();
    }

    protected override Task OnClose(bool force)
    {
        IsPlaying = isDragPlaying = false;
        onClose?.Invoke();
        return base.OnClose(force);
    }

    void SetPlaying(bool isPlaying)
    {
        IsPlaying = isPlaying;
        playBtn.Node.Active = !isPlaying;
        pauseBtn.Node.Active = isPlaying;
        (isPlaying ? onPlaySoundItem : onPauseSoundItem)?.Invoke();
    }

    void BeginDrag()
    {
        // Changes later in the same drag stop here too, since the first one cleared IsPlaying;
        // onDragPlaying thus runs once per drag. Moving the slider while paused calls nothing.
        if (!IsPlaying) return;

        isDragPlaying = true;
        IsPlaying = false;
        onDragPlaying?.Invoke();
    }

    void EndDrag()
    {
        if (!isDragPlaying) return;

        // Runs while IsPlaying is still false, so the callback can read CurrentSliderProgress
        // before the slider follows the music again. onPlaySoundItem is not called on this path.
        onEndDragPlaying?.Invoke();
        IsPlaying = true;
        isDragPlaying = false;
    }
}
