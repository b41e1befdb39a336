namespace Varnel.Ostrel.Dressup;

/// <summary>A slider for the height of each avatar.</summary>
[Screen(SubLayerType.DressupBodyScale, LayerType.Back)]
public sealed class DressupBodyScaleView : AbstractSubLayer
{
    [FromTemplate] FlickGesture background = null!;
    [FromTemplate] DressupEditorSlider avorin1Slider = null!, avorin2Slider = null!;
    [FromTemplate] Label avorin1Name = null!, avorin2Name = null!;

    public override bool IgnoreBack => true;

    /// <summary>The number of the avatar whose height is about to change, once for a whole drag.</summary>
    public Observable<int> EditBegan => avorin1Slider.Began.Select(_ => 1).Merge(avorin2Slider.Began.Select(_ => 2));

    /// <param name="onUpdate">Gets the avatar's number and its new scale, from -1 to 1.</param>
    public void Setup(float avorin1Scale, float avorin2Scale, Action<Vector2> onFlicked, Action<int, float> onUpdate)
    {
        avorin1Slider.Restore(avorin1Scale);
        avorin2Slider.Restore(avorin2Scale);
        avorin1Slider.Changed.Subscribe(scale => onUpdate(1, scale)).AddTo(this);
        avorin2Slider.Changed.Subscribe(scale => onUpdate(2, scale)).AddTo(this);
        background.Sideways().Subscribe(onFlicked).AddTo(this);
    }

    /// <summary>Until then the avatars go by their numbers.</summary>
    public void ShowNames(string first, string second)
    {
        avorin1Name.Text = first;
        avorin2Name.Text = second;
    }
}
