namespace Varnel.Ostrel.Home;

/// <summary>Tells why the avatars refuse, above the steps of their care cycle.</summary>
[Screen(SubLayerType.CareProgressToast, LayerType.Middle, LayerStyle.Toast)]
public sealed class CareProgressToast : CareStepsToast
{
    [FromTemplate] Image iconImage = null!;

    protected override float ToastHeaderOffset => 120;

    public void Setup(string message, float displayTime, ToastTag tag, ToastType type)
    {
        Setup(message, displayTime, tag);
        iconImage.Sprite = GetSprite(type);
    }
}
