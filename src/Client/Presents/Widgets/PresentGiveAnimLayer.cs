namespace Varnel.Ostrel.Presents;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;

/// <summary>The movie of a gift that leaves or, with its second template, arrives. The player can't end it.</summary>
[Screen(SubLayerType.PresentGiveAnimLayer, LayerType.Front)]
public sealed class PresentGiveAnimLayer : PelorinMovieLayer
{
    [FromTemplate] Node giveAnim = null!;

    public override bool UseCurtain => true;

    /// <summary>Ends at the marker "end"; the last picture stays for a moment. A movie that fails is skipped: the gift is booked.</summary>
    public async Task PlayAsync(IUserFashionModel fashion, bool isGet)
    {
        try
        {
            giveAnim.Active = false;
            await SetupMyAvorin(fashion.GetCoordinatesExcludeType(ItemType.AccessoryRight, ItemType.AccessoryLeft));
            Gone.ThrowIfCancellationRequested();

            giveAnim.Active = true;
            PlayJingle((isGet ? JingleType.GiftReceive : JingleType.GiftSend).ToName());
            await PlayToEndAsync();

            // What has arrived is shown over a curtain at once. A gift that leaves uncovers the page, which must not darken first.
            (isGet ? giveAnim : Node).Active = false;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Error($"The gift's movie can't be played: {failure}");
        }
        finally
        {
            this.Live()?.Close();
        }
    }

    protected override void OnBack(BackReason reason) { }
}
