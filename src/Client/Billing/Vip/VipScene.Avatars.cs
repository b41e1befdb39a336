namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

// The avatars wear the picks over their own outfits.
partial class VipScene
{
    const int FramesBetweenAvatars = 10;

    /// <summary>By the avatars' numbers, from 1.</summary>
    readonly Dictionary<int, DressupAvorin> avorins = [];

    /// <summary>What each avatar tries on.</summary>
    readonly List<ClientItemMst>[] equippedItems = [[], []];
    Task dressing = Task.CompletedTask;
    bool isOutfitStale;

    async Task CreateAvorinsAsync()
    {
        var outfits = UserModel.Fashion.Coordinates.Select(outfit => outfit.Clone()).ToArray();
        var layeringCount = new LayeringCount(UserModel.Account.MaxCount);
        foreach (var (index, figure) in (await AvorinCreator.CreateAsync(outfits, parent: null)).Index())
            avorins[index + 1] = new DressupAvorin(figure, outfits[index], layeringCount).AddTo(model);
    }

    /// <summary>A single piece is tried on by the first avatar only.</summary>
    Task TryOnAsync(Reward reward, bool isPick)
    {
        if (Master.Item.GetOrDefault(reward.ItemId) is not { Category: ItemCategory.Fashion } master) return dressing;

        foreach (var tried in equippedItems.Take(reward.Qty == 1 ? 1 : 2))
        {
            tried.RemoveAll(item => item.Id == master.Id);
            if (isPick) tried.Add(master);
        }
        return UpdateCoordinateAsync();
    }

    void ResetCoordinate()
    {
        foreach (var tried in equippedItems) tried.Clear();
        UpdateCoordinateAsync().Forget(model.Gone);
    }

    /// <summary>One change of clothes runs at a time; picks made meanwhile follow it.</summary>
    Task UpdateCoordinateAsync()
    {
        isOutfitStale = true;
        return dressing.IsCompleted ? dressing = DressAsync() : dressing;
    }

    async Task DressAsync()
    {
        var left = model.Gone;
        while (isOutfitStale)
        {
            isOutfitStale = false;
            foreach (var (number, avatar) in avorins)
            {
                var outfit = Dress(UserModel.Fashion.Coordinates[number - 1].Clone(), equippedItems[number - 1]);
                await avatar.UpdateFullCoordinate(
                    outfit, Master.Personality.CreateConfig(outfit.PerfumeId), Master.Item.GetOrDefault, shouldUpdateFashion: true);
                await Wait.Frames(FramesBetweenAvatars, left);
            }
        }
    }

    /// <summary>What a later item has pushed out of its slot leaves the list.</summary>
    Coordinate Dress(Coordinate outfit, List<ClientItemMst> tried)
    {
        foreach (var part in tried.SelectMany(PartsOf)) outfit.Wearing.PutOn(part.Type, part.Id);
        tried.RemoveAll(item => !PartsOf(item).Any(part => outfit.Wearing.IsEquipped(part.Id)));
        return outfit;

        IEnumerable<ClientItemMst> PartsOf(ClientItemMst item) =>
            item.SetItemIds.Count == 0 ? [item] : item.SetItemIds.Select(Master.Item.GetOrDefault).OfType<ClientItemMst>();
    }
}
