/*
 * Opens a footer and a height view that starts from both avatars' present scales. Each change goes
 * at once to the avatar and to the model, so the footer's signal only has to close both layers and
 * end the step.
 */
namespace Varnel.Ostrel.CharacterCreate;

using Varnel.Ostrel.Dressup;

/// <summary>The player sets how tall each avatar is.</summary>
public sealed class SelectBodyHeightState(Context context) : AbstractState(context, State.SelectBodyHeight)
{
    static readonly Vector2 AboveHeads = new(0, 90);

    protected override async Task<State> RunAsync()
    {
        await TellAsync(Message.BodyHeight);
        var footer = await OpenAsync<EmptyLayer>(LayerType.Back, SubLayerType.TutorialFooter);
        var view = await OpenAsync<DressupBodyScaleView>(LayerType.Middle);
        view.Box.Shift += AboveHeads;
        view.Setup(Avorins[0].GetBodyScale(), Avorins[1].GetBodyScale(), onFlicked: static _ => { }, UpdateBodyScale);
        await footer.SelectObservable.FirstAsync(Gone);
        await Task.WhenAll(footer.CloseWait(), view.CloseWait());
        return State.ConfirmSelectPreset;
    }

    /// <param name="number">From 1.</param>
    void UpdateBodyScale(int number, float scale)
    {
        // The view counts from 1, avatars and model from 0: number 2 changes index 1.
        Avorins[number - 1].SetBodyScale(scale);
        Model.UpdateBodyScale(number - 1, scale);
    }
}
