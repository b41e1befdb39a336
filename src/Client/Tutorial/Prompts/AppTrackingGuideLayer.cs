namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Proto.AppTracking;

/// <summary>
/// Stands before the system's question about tracking, or tells where a refusal can be taken back. Only its buttons close it.
/// </summary>
[Screen(SubLayerType.AppTrackingGuide, LayerType.Front, LayerStyle.Popup)]
public sealed class AppTrackingGuideLayer : AbstractSubLayer
{
    [FromTemplate] Node recommendImage = null!;
    [FromTemplate] Node settingImage = null!;
    [FromTemplate] Q7Button closeButton = null!;
    [FromTemplate] Q7Button checkButton = null!;
    [FromTemplate] Q7Button settingButton = null!;

    bool ignition;

    /// <summary>Whether the player wants to go on. Ends when the popup has left; removed by force, it answers no.</summary>
    public async Task<bool> AskAsync(AppTrackingStatusEnum status)
    {
        var isFirstTime = status == AppTrackingStatusEnum.NotDetermined;
        recommendImage.Active = checkButton.Node.Active = isFirstTime;
        settingImage.Active = settingButton.Node.Active = closeButton.Node.Active = !isFirstTime;
        await WaitClosedAsync();
        return ignition;
    }

    protected override void OnCreate()
    {
        checkButton.Clicked.Merge(settingButton.Clicked).Subscribe(_ => OnSelect(goesOn: true)).AddTo(this);
        closeButton.Clicked.Subscribe(_ => OnSelect(goesOn: false)).AddTo(this);
    }

    protected override void OnBack(BackReason reason) { }

    void OnSelect(bool goesOn)
    {
        ignition = goesOn;
        Close();
    }
}
