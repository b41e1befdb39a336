namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;

// Which avatar is being dressed, and all that shows it.
public sealed partial class DressupScene
{
    /// <summary>Brings the selected avatar before the other.</summary>
    const int FrontOffset = 30;

    /// <summary>They would cover the faces.</summary>
    static readonly ItemType[] HeldTypes = [ItemType.AccessoryRight, ItemType.AccessoryLeft, ItemType.AccessoryBack];

    readonly CompositeDisposable avorinSubscriptions = [];
    readonly HashSet<AvorinItem> heldAside = [];
    SelectType currentSelectType;

    /// <summary>The avatar that was selected last by itself.</summary>
    int lastAvorinIndex;

    /// <summary>Null while a tab shows both.</summary>
    DressupAvorin? SelectedAvorin => avorins.GetValueOrDefault(currentSelectType.ToAvorinIndex());

    int OtherAvorinIndex => lastAvorinIndex == 1 ? 2 : 1;
    ItemType ListedType => footerHandler.Current.Detail.ToItemType();

    void OnSelectAvorin(int avorinIndex)
    {
        var target = footerHandler.Current.Main.SelectAvorin(avorinIndex);
        if (SelectedAvorin is not { } selected)
        {
            ChangeSelect(target);
            footerHandler.UpdateSelect(MainCategory.CLOTHES, DetailCategory.Onepiece);
        }
        else if (target == currentSelectType)
        {
            var facesLeft = selected.GetDirection() == AvorinDef.Direction.LEFT_DOWN;
            selected.PlayAnimationOneShot(AnimationType.Turn);
            selected.SetDirection(facesLeft ? AvorinDef.Direction.RIGHT_DOWN : AvorinDef.Direction.LEFT_DOWN);
        }
        else if (characterCreate == null) ChangeSelect(target);
    }

    void ChangeSelect(SelectType select)
    {
        if (select == currentSelectType) return;

        currentSelectType = select;
        avorinSubscriptions.Clear();
        if (SelectedAvorin is { } selected)
        {
            lastAvorinIndex = select.ToAvorinIndex();
            selected.UndoCountNotice.Subscribe(count => SideMenu.EnableUndo(count > 0)).AddTo(avorinSubscriptions);
            selected.EmptyFashionNotice.Subscribe(isEmpty => SideMenu.EnableReset(!isEmpty)).AddTo(avorinSubscriptions);
        }
        foreach (var avatar in avorins.Values) avatar.Entity.Render.SetOffset(avatar == SelectedAvorin ? FrontOffset : 0);
        mainLayer.UpdateSelect(select, force: false);
        PutHeldItemsAside();
        UpdateSelect();
        UpdateFooters();
    }

    /// <summary>Hides what the avatars hold while the camera is close to their faces, and shows just that again afterwards.</summary>
    void PutHeldItemsAside()
    {
        foreach (var figure in avorins.Values.Select(avatar => avatar.Entity))
            foreach (var item in figure.AttachItemList.Where(item => HeldTypes.Contains(Master.Item.GetItemType(item.itemId))))
            {
                if (currentSelectType.IsMakeup() && heldAside.Add(item)) figure.PushItem(item);
                else if (!currentSelectType.IsMakeup() && heldAside.Remove(item)) figure.PopItem(item);
            }
    }

    /// <summary>The marks of the cells.</summary>
    void UpdateSelect()
    {
        closetLayer.UpdateSelect();
        wearingView?.UpdateSelect();
        themeView?.Layout.UpdateSelect();
    }

    /// <summary>The counter of layers, the portrait on the swap button, and the face's palette and sliders.</summary>
    void UpdateFooters()
    {
        if (SelectedAvorin is not { } avatar)
        {
            footerHandler.SetLayeringCount(ItemType.None, 0);
            return;
        }

        var type = footerHandler.Current == (MainCategory.ACCESSORY, DetailCategory.None) ? ItemType.AccessoryHead : ListedType;
        footerHandler.SetLayeringCount(type, avatar.Wearing.GetLayeringCount(type));
        footerHandler.SetFaceDefaultValue(avatar.GetFaceInfo(type), avatar.GetColorIndex(type), avatar.GetColorSpecify(type));
        UpdateFooterThumbnail();
    }

    void UpdateFooterThumbnail() => SideMenu.SetSwapButtonthumbnail(UserModel.Account.PelorinThumb[OtherAvorinIndex - 1]);
}
