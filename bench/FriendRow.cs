/*
 * Fills a row from its index alone, so a reused row needs nothing of what it showed before.
 */
using Corvel.UI;
using Engine;

namespace Bench;

sealed class FriendRow : Component, IListItem
{
    static readonly string[] names = ["こむぎ", "すずらん", "ポポン", "ミント", "あんず", "くるみ", "つばき", "ひなた"];

    public bool UpdateData(int index)
    {
        // 7 and 8 share no factor, so eight rows in succession show eight different names.
        Node.Find("text")!.Get<Label>()!.Text = names[index * 7 % names.Length];
        Node.Find("value")!.Get<Label>()!.Text = $"Lv.{index % 60 + 1}";
        return true;
    }
}
