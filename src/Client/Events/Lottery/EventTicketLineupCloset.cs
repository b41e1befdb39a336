/*
 * Hands the reply's pictures to the booth and its rows to the layout, which builds the shelf; a
 * tapped prize comes back through onSelect.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto.EventTicketLottery;

/// <summary>The lottery's booth with its shelf of prizes.</summary>
[Screen(SubLayerType.EventTicketLineup, LayerType.Back)]
public sealed class EventTicketLineupCloset : AbstractSubLayer
{
    [FromTemplate] EventTicketLineupLayout layout = null!;
    [FromTemplate] Q7RawImage backgroundImage = null!, topImage = null!;

    public override bool IgnoreBack => true;

    public void Setup(GetLotteryReply pictures, IReadOnlyList<EventTicketLotteryRowInfo> rows, Action<ItemAmount> onSelect)
    {
        // The background keeps the size of its box, while the top image takes that of its picture.
        backgroundImage.SetTextureAsync(pictures.BackgroundImageUrl, setNativeSize: false);
        topImage.SetTextureAsync(pictures.TopImageUrl, setNativeSize: true);
        layout.Setup(pictures, rows, onSelect);
    }
}
