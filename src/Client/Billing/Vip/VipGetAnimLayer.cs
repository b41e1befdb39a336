namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>The movie in which the avatars receive a gift. Nothing interrupts it.</summary>
[Screen(SubLayerType.VipGetAnimLayer, LayerType.Front)]
public sealed class VipGetAnimLayer : PelorinMovieLayer
{
    const double EndDelay = 0.1;

    [FromTemplate] Node getAnim = null!;

    public override bool UseCurtain => true;

    /// <summary>Ends when the movie has begun.</summary>
    /// <param name="onClose">Runs at its end, before the screen closes.</param>
    public async Task SetupAsync(IReadOnlyList<Coordinate> coordinates, Action? onClose)
    {
        SetSignalReceiveSignal(signal =>
        {
            if (signal == "end") FinishAsync(onClose).Forget(Gone);
        });
        getAnim.Active = false;
        await SetupMyAvorin(coordinates);
        Gone.ThrowIfCancellationRequested();
        getAnim.Active = true;
        PlayJingle(JingleType.GiftReceive.ToName());
        Play();
    }

    protected override void OnBack(BackReason reason) { }

    async Task FinishAsync(Action? onClose)
    {
        Pause();
        await Wait.Seconds(EndDelay, Gone);
        getAnim.Active = false;
        onClose?.Invoke();
        Close();
    }
}
