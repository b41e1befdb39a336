namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>The movie in which the avatars receive a gift. Nothing interrupts it.</summary>
[Screen(SubLayerType.VipGetAnimLayer, LayerType.Front)]
public sealed class VipGetAnimLayer : PelorinMovieLayer
{
    [FromTemplate] Node getAnim = null!;

    public override bool UseCurtain => true;

    /// <summary>Ends when the movie has begun.</summary>
    public async Task SetupAsync(IReadOnlyList<Coordinate> coordinates)
    {
        getAnim.Active = false;
        await SetupMyAvorin(coordinates);
        Gone.ThrowIfCancellationRequested();
        getAnim.Active = true;
        PlayJingle(JingleType.GiftReceive.ToName());
        PlayAndCloseAsync().Forget(Gone);
    }

    protected override void OnBack(BackReason reason) { }

    async Task PlayAndCloseAsync()
    {
        await PlayToEndAsync();
        getAnim.Active = false;
        Close();
    }
}
