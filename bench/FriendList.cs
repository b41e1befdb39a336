/*
 * Makes the content's "row" node a FriendRow and hands it to Initialize with the count.
 */
using Corvel.UI;
using Engine;

namespace Bench;

sealed class FriendList : LayoutGroupScrollRect
{
    public void Fill(int count) => Initialize(count, ScrollRect.Content.Find("row")!.Add<FriendRow>(), _ => { });
}
