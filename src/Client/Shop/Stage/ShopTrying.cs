namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Master;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>Tries items on the stage's avatars and in its room. Nothing is saved.</summary>
public sealed class ShopTrying(ShopSelectorUtility utility, MasterHandler master)
{
    /// <summary>A set counts as worn with any of its parts.</summary>
    public bool IsItemEquipped(int index, ClientItemMst? item)
    {
        if (item?.Category == ItemCategory.Pot) return utility.Pot.IsEquipped(item.Id);
        if (item is null || WearerOf(index, item) is not { } avorin) return false;
        if (item.Type == ItemType.Perfume) return avorin.Coordinate.PerfumeId == item.Id;

        return item.SetItemIds.DefaultIfEmpty(item.Id).Any(avorin.IsEquip);
    }

    /// <summary>Why the item can't be worn; empty if it can.</summary>
    public async Task<string> ItemEquipAsync(int index, ClientItemMst item)
    {
        if (item.Category == ItemCategory.Pot) await PlaceAsync(item);
        if (WearerOf(index, item) is not { } avorin) return "";

        if (item.Type == ItemType.Hair) await WearHairAsync(avorin, item);
        else if (item.Type == ItemType.Perfume) await WearPerfumeAsync(avorin, item);
        else return await avorin.UpdateItem(item, isShopTrying: true);
        return "";
    }

    DressupAvorin? WearerOf(int index, ClientItemMst item) =>
        item.Category is ItemCategory.Fashion or ItemCategory.PelorinPerfume ? utility.Avorin.GetAvorin(index) : null;

    /// <summary>Music needs a player, and goes with it.</summary>
    async Task PlaceAsync(ClientItemMst item)
    {
        var room = utility.Pot;
        if (item.Type == ItemType.Sound && room.IsEquipped(item.Id))
        {
            room.RemoveCurrentSoundItem();
            return;
        }

        if (item.Type == ItemType.Sound && !room.HasPlayerItem()) return;

        if (item.Type == ItemType.DecoLeft && !room.IsPlayerItem(item.Id)) room.RemoveCurrentSoundItem();
        await room.UpdateItem(item);
    }

    async Task WearPerfumeAsync(DressupAvorin avorin, ClientItemMst perfume)
    {
        if (avorin.Coordinate.PerfumeId == perfume.Id)
        {
            avorin.PlayRandomPersonalityAction();
            return;
        }

        avorin.UpdatePersonality(master.Personality.CreateConfig(perfume.Id), play: true);
        await utility.PreloadAnimationAsync(avorin);
    }

    /// <summary>Hair that is worn already stays on, and flashes if nothing of it was missing.</summary>
    async Task WearHairAsync(DressupAvorin avorin, ClientItemMst set)
    {
        var parts = set.SetItemIds.Select(master.Item.GetOrDefault).OfType<ClientItemMst>().ToList();
        if (parts.All(part => avorin.IsEquip(part.Id))) avorin.Flash(set.SetItemIds);
        await Task.WhenAll(parts.Where(part => !avorin.IsEquip(part.Id)).Select(part => avorin.UpdateItem(part, isShopTrying: true)));
    }
}
