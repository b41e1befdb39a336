namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

// Single changes of an outfit: items, colours, the places of face parts, and height.
// Each is one step of the undo history, and so is a whole drag of a slider.
public sealed partial class DressupScene
{
    /// <param name="avorinIndex">0 for the avatar that is being dressed.</param>
    void SelectItem(int avorinIndex, string id)
    {
        var avatar = avorinIndex == 0 ? SelectedAvorin : avorins[avorinIndex];
        if (updateTaskRunning || avatar == null || Master.Item.GetOrDefault(id) is not { } item) return;

        AddNameLayerAsync(item.Name).Forget(Left);
        if (!model.IsTryOn()) ShowToggleFavoriteItemAsync(id, footerHandler.FooterHeight, onChange: UpdateSelect).Forget(Left);
        ChangeOutfitAsync(avatar, _ => item switch
        {
            { Category: ItemCategory.PelorinPerfume } => UpdatePerfumeAsync(avatar, id),
            { Type: ItemType.Hair } => UpdateHairItemAsync(avatar, item),
            _ => UpdateItemAsync(avatar, item),
        }).Forget(Left);
    }

    /// <summary>Runs a change unless another one runs, and then brings all that shows the outfit up to date.</summary>
    async Task ChangeOutfitAsync(DressupAvorin? avatar, Func<DressupAvorin, Task> change)
    {
        if (avatar == null || updateTaskRunning) return;

        await UpdateTaskAsync(() => change(avatar));
        PutHeldItemsAside();
        UpdateSelect();
        UpdateFooters();
        mainLayer.FollowOutfit();
    }

    async Task UpdateItemAsync(DressupAvorin avatar, ClientItemMst item)
    {
        if (!avatar.Wearing.IsEquipped(item.Id) && !await PrepareAsync([item.Id])) return;

        var refusal = avatar.RefusalOf(item);
        if (refusal != "")
        {
            avatar.PlayAnimationOneShot(AnimationType.Refuse);
            Service.Header.AddToast(refusal);
            return;
        }

        avatar.PushHistory();
        await avatar.UpdateItem(item, isShopTrying: false);
        avatar.Flash([item.Id]);
    }

    /// <summary>Puts on the parts of a set that are missing. If none is, all of them come off.</summary>
    async Task UpdateHairItemAsync(DressupAvorin avatar, ClientItemMst set)
    {
        var parts = set.SetItemIds.Select(Master.Item.GetOrDefault).OfType<ClientItemMst>().ToList();
        var missing = parts.FindAll(part => !avatar.Wearing.IsEquipped(part.Id));
        if (!await PrepareAsync(missing.ConvertAll(part => part.Id))) return;

        avatar.PushHistory();
        foreach (var part in missing.Count > 0 ? missing : parts) await avatar.UpdateItem(part, isShopTrying: false);
        avatar.Flash(set.SetItemIds);
    }

    async Task UpdatePerfumeAsync(DressupAvorin avatar, string id)
    {
        if (avatar.Coordinate.PerfumeId == id)
        {
            avatar.PlayAnimationOneShot(AnimationType.Refuse);
            Toast("ペローラコロンは外せません");
        }
        else if (!IsAvailable(id)) Toast(OutOfStock);
        else
        {
            await LoadClipsAsync(PreLoadAnimations.Select(type => Master.Personality.GetAnimationPath(id, type)));
            avatar.PushHistory();
            avatar.UpdatePersonality(Master.Personality.CreateConfig(id), play: true);
        }
    }

    /// <summary>Whether the items can go on: a copy of each is free, and each has loaded.</summary>
    async Task<bool> PrepareAsync(List<string> ids)
    {
        if (ids.TrueForAll(IsAvailable)) return await LoadItemsAsync(ids);

        Toast(OutOfStock);
        return false;
    }

    bool IsAvailable(string id) => model.CalcHaveCount(id, avorins).Free > 0 || model.IsTryOnItem(id);

    /// <summary>A hair set counts as worn with any of its parts. An avatar that waits for its own creation wears nothing.</summary>
    bool IsEquipped(int avorinIndex, string id)
    {
        if (characterCreate != null && characterCreate.Index + 1 != avorinIndex) return false;

        var avatar = avorins[avorinIndex];
        return Master.Item.GetOrDefault(id) switch
        {
            { Category: ItemCategory.Fashion, Type: ItemType.Hair } set => set.SetItemIds.Any(avatar.Wearing.IsEquipped),
            { Category: ItemCategory.Fashion } => avatar.Wearing.IsEquipped(id),
            { Category: ItemCategory.PelorinPerfume } => avatar.Coordinate.PerfumeId == id,
            _ => false,
        };
    }

    void OnSelectMakeupColor(int index)
    {
        if (SelectedAvorin is not { } avatar) return;

        avatar.PushHistory();
        avatar.SetColorIndex(ListedType, index);
    }

    void UpdateFaceEditorValues((float X, float Y, float Scale) values)
    {
        SelectedAvorin?.SetPartsPosition(ListedType, values.X, values.Y, values.Scale);
        SoundHandler.PlaySystemSe(SeType.DressupFaceCustom.ToName());
    }

    void UpdateBodyScaleValue(int avorinIndex, float scale)
    {
        avorins[avorinIndex].SetBodyScale(scale);
        SoundHandler.PlaySystemSe(SeType.DressupFaceCustom.ToName());
    }

    async Task AddNameLayerAsync(string itemName) =>
        (await OpenAsync<DiplayItemName>()).Setup(footerHandler.FooterHeight.CurrentValue, itemName);
}
