/*
 * Opens the screens behind a profile's buttons and saves what the player changes there. Each flow
 * waits for its layer, fills it from the profile, and reacts to what the layer reports. A badge
 * chosen on the editor's sub-screen goes into the editor first, not to the server. Tags reach the
 * server by one shared path, whether they come from the selector or from the friend list; the two
 * callers differ in what they do with the result.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

// The screens that open from a profile, and the saving of the own profile and of tags.
partial class UserRelationService
{
    /// <summary>
    /// The editor whose events are already wired. It is compared with each opened layer, so that
    /// one instance isn't wired twice.
    /// </summary>
    ProfileEditLayer? editor;

    /// <summary>The newest first.</summary>
    IEnumerable<ClientItemMst> OwnBadges => UserModel.OwnItem.AllItems.Where(item => item.Stock > 0)
        .OrderByDescending(item => item.UpdateTime)
        .Select(item => Master.Item.GetOrDefault(item.Id)).OfType<ClientItemMst>()
        .Where(master => master.Category == ItemCategory.Badge);

    async Task OpenEditProfileAsync(IProfileData info)
    {
        if (!info.Myself || !Service.Tutorial.PassLevel(UserModel.Tutorial.IsOpenProfile)) return;

        var layer = await OpenAsync<ProfileEditLayer>();
        layer.Setup(info);
        // Setup runs at each opening, the subscriptions once per layer. A second round on the same
        // layer would send one request twice.
        if (layer == editor) return;
        editor = layer;
        layer.ChangeBadgeObservable.SubscribeFlow(worn => OpenBadgeSelectLayerAsync(layer, worn)).AddTo(layer);
        layer.EditRequestObservable.SubscribeFlow(request => SaveProfileAsync(layer, request)).AddTo(layer);
        const string Question = "変更したプロフィールが\n保存されていません\nこのまま戻ると\n変更内容が破棄されます";
        var mayLeaveAsync = AskBeforeLoss(layer, () => layer.IsEdited ? new(Question) : null);
        layer.CloseRequestObservable.SubscribeFlow(async () =>
        {
            if (await mayLeaveAsync()) layer.Close();
        }).AddTo(layer);
        Network.StayOnLostConnection().AddTo(layer);
    }

    /// <summary>After a failure the editor stays, with all that was typed.</summary>
    async Task SaveProfileAsync(ProfileEditLayer layer, ProfileEditRequestV3 request)
    {
        if (!await profileModel.EditProfileAsync(request)) return;

        layer.Close();
        await UserModel.Tutorial.UpdateFlagAsync(TutorialFlag.EditProfile).WaitAsync(Gone);
        Service.QuestNotice.CheckProgress();
        Service.Header.AddToast(ToastType.Check, "プロフィールを更新しました");
    }

    /// <summary>
    /// The badges are listed as they are at this moment. The choice only changes the editor, and is
    /// saved with the rest of the profile.
    /// </summary>
    async Task OpenBadgeSelectLayerAsync(ProfileEditLayer layer, string worn) =>
        (await OpenAsync<ProfileBadgeSelectLayer>()).Setup(worn, [.. OwnBadges], chosen => layer.UpdateBadge(chosen, tween: true));

    async Task OpenFriendPointAsync(IProfileData info)
    {
        // A gift or a comment may have earned some since the profile was opened.
        using (await LayerHandler.HoldLoadingAsync()) await Relation.RenewAsync(Network, info.Mycode).WaitAsync(Gone);
        var setting = Master.Setting.Friend!;
        var least = setting.FriendPointRank;
        var layer = await OpenAsync<ProfileFriendPointLayer>();
        layer.Setup(info, least.MinNormal, least.MinRegular, least.MinLoyal, setting.FriendPointAggregateDays);
    }

    async Task OpenPelorinProfileAsync(IProfileData info, int index) =>
        await (await OpenAsync<ProfilePelorinLayer>()).SetupAsync(info, index);

    async Task OpenFriendTagSelectorAsync(IProfileData info)
    {
        // Read before the selector opens, since the value can change while the player is choosing.
        var before = info.FriendTag.CurrentValue;
        var selector = await OpenAsync<FriendTagSelector>();
        var tag =
            await selector.AnswerAsync<FriendTagID>(answer => selector.Setup(before, friendTagModel.GetChoices(), Friend.OpenTag, answer));
        // The name goes along unchanged, so ChangeTagAsync sees one friend moved and no renaming.
        var edit = new EditTagParam(tag, friendTagModel.NameOf(tag)) { ChangeList = { [info.Mycode] = new(info.Mycode, before, tag) } };
        if (await ChangeTagAsync(edit)) Friend.ForgetTagChange(info.Mycode);
    }

    async Task SaveTagEditAsync(EditTagParam edit)
    {
        if (!await ChangeTagAsync(edit)) Friend.RestoreTagEdit(edit);
    }

    /// <summary>Renames the tag, then moves the friends. False if either has failed.</summary>
    async Task<bool> ChangeTagAsync(EditTagParam edit)
    {
        // Compared before the save, after which the model may already give the new name. A tag
        // renamed from A to B with no friend moved counts as a change; the same name with an empty
        // list doesn't, and ends without a toast.
        var isChange = edit.TagName != friendTagModel.NameOf(edit.Target) || edit.ChangeList.Count > 0;
        if (!await friendTagModel.EditAsync(edit.Target, edit.TagName).WaitAsync(Gone)) return false;
        // False here comes after the name has been taken. The friend list below is changed only
        // when both steps have passed.
        if (!await friendTagModel.AttachAsync(edit.ChangeList.Values).WaitAsync(Gone)) return false;

        friendListModel.UpdateFriendTag(edit.ChangeList);
        if (isChange) Service.Header.AddToast(ToastType.Check, "変更しました");
        return true;
    }
}
