/*
 * Shows one tag's chip, name and count, following the last two live. Setup adds subscriptions
 * without ending earlier ones, so it is meant to run once per row.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>A row of the tag list.</summary>
public sealed class FriendTagLayoutItem : Component
{
    [FromTemplate] FriendTagItem tagItem = null!;
    [FromTemplate] Label countLabel = null!;
    [FromTemplate] Q7Button selectButton = null!;

    public void Setup(FriendTagInfo info, Action<FriendTagID> onSelectTag)
    {
        tagItem.Setup(info.Tag, info.Name);
        // A count of 0 gives the sentence for no friends; 3 gives "3人のフレンド".
        info.RegistCount.Select(count => count < 1 ? "マークを設定したフレンドはいません" : $"{count}人のフレンド").SubscribeToText(countLabel).AddTo(this);
        selectButton.Clicked.Subscribe(_ => onSelectTag(info.Tag)).AddTo(this);
    }
}
