/*
 * Uploads new portraits, saves both outfits and picks the scene that comes next. ApplyFashionAsync
 * does the saving, and its answer decides for the apply button whether the work counts as done.
 * lastSaveFailed carries a failed save over to the next attempt. Character creation uploads no
 * portraits and hands its outfits to the tutorial scene instead.
 */
namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Home;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Tutorial;

// Saving the outfits as those that the avatars wear, and the ways out of the scene.
public sealed partial class DressupScene
{
    const int PortraitSize = 200;
    const string SaveFailed = "保存に失敗しました";

    async Task OnClickApplyAsync()
    {
        if (!await ApplyFashionAsync()) return;

        // In character creation a successful save also ends the scene; otherwise the player stays
        // and sees the avatars celebrate.
        if (characterCreate != null) await MovePotSceneAsync();
        else CompleteDressup();
    }

    async Task OnClickCloseAsync()
    {
        // Clothes that are only tried on are left behind without a question.
        if (model.IsTryOn()) SceneHandler.LoadScene(model.OnBackScene);
        else if (await SettleChangesAsync()) await MovePotSceneAsync();
    }

    async Task OnClickSettingAsync()
    {
        if (model.IsTryOn() || await SettleChangesAsync()) SceneHandler.LoadScene(SceneType.Pot, (PotScene.OpenLockSettingArgument, true));
    }

    Task<bool> SettleChangesAsync() => SettleChangesAsync<DressupConfirmPopup>(ApplyFashionAsync);

    async Task MovePotSceneAsync()
    {
        // The order ranks the ways out: character creation comes before tutorial mode, and a photo
        // booth id is looked up only where neither applies.
        if (characterCreate != null)
        {
            var result = new CharacterCreate.Parameter(Index: 0, characterCreate.Count, [.. model.GetCoordinates()]);
            SceneHandler.LoadScene(SceneType.Tutorial, (FromDressupArgument, result));
        }
        else if (tutorialMode)
        {
            if (await UserModel.Tutorial.UpdateStepAsync(TutorialStep.DressUp).WaitAsync(Left)) SceneHandler.LoadScene(SceneType.Tutorial);
        }
        else if (TemporaryData.Pop<string>(TemporaryKey.PhotoBoothId) is { } boothId)
        {
            SetSchemeParameter(boothId);
            SceneHandler.LoadScene(SceneType.PhotoBooth);
        }
        else SceneHandler.LoadScene(SceneType.Pot);
    }

    /// <summary>After a failure the player has been told, and the outfits stay on the screen.</summary>
    async Task<bool> ApplyFashionAsync()
    {
        // The pattern matches exactly two paths, so the null that stands for a failed picture or
        // upload lands in this branch.
        if (await WhileConnectingAsync(UploadChangedPortraitsAsync) is not [var first, var second])
        {
            await NotifyAsync("通信エラー", SaveFailed, layer: LayerType.Middle, face: PopupFace.Worried);
            return false;
        }

        // Only a GrpcClientException turns into false here; other exceptions go on to the caller.
        // A stream that ends without a value also yields false below and counts as a failed save.
        var saved = model.ApplyFashion(avorins, first, second).Select(_ => true)
            .Catch<bool, GrpcClientException>(_ => Observable.Return(false));
        // Kept for the next attempt, which then renews both portraits even where an outfit equals
        // the saved one.
        lastSaveFailed = !await saved.FirstOrDefaultAsync(cancellationToken: Left);
        if (lastSaveFailed) return false;
        if (characterCreate != null) return true;

        if (first != "" || second != "") UserEventTracker.TrackEvent(UserEvent.DoneDressUp);
        // The account has to take the new paths first, since the wearing view and the swap button
        // read their pictures from it.
        UserModel.Account.UpdatePelorinThumbUrl(first, second);
        wearingView?.UpdateThumbnail(UserModel.Account.PelorinThumb);
        UpdateFooterThumbnail();
        return true;
    }

    /// <summary>A path for each avatar, empty where the old portrait is still true. Null if an upload fails.</summary>
    async Task<string[]?> UploadChangedPortraitsAsync()
    {
        await WhenIdleAsync();
        string[] paths = ["", ""];
        if (characterCreate != null) return paths;

        UploadKind[] kinds = [UploadKind.Pelorinthumb1, UploadKind.Pelorinthumb2];
        for (var i = 0; i < paths.Length; i++)
        {
            // Saved outfits count from 0 and avatars from 1, so i = 0 compares the first saved
            // outfit with avorins[1].
            var outfit = avorins[i + 1].Coordinate;
            if (!lastSaveFailed && !LooksDifferent(UserModel.Fashion.Coordinates[i], outfit)) continue;

            var picture = await TakePictureAsync(new(outfit, PortraitSize, PortraitSize, isTorso: false, near: true));
            if (picture == null || await AwsUploader.UploadPngAsync(picture, kinds[i]).WaitAsync(Left) is not { } path) return null;

            paths[i] = path;
            // The cache goes by file name without extension. Dropping the entry keeps an old
            // picture of that name from hiding the new one.
            AssetLoader.RawImage.RemoveCache(Path.GetFileNameWithoutExtension(path));
        }
        return paths;
    }

    Task<byte[]?> TakePictureAsync(PelorinThumbnailCreator creator) => creator.CreatePngAsync().WaitAsync(Left);

    /// <summary>Another perfume shows only where it takes one of the old one's objects away.</summary>
    bool LooksDifferent(Coordinate saved, Coordinate working)
    {
        // The clone gets the saved perfume, so Equals judges everything but the perfume and the
        // working outfit stays untouched. Going from a perfume with objects a and b to one with
        // only b leaves a in Except, hence true; the way back leaves nothing, hence false.
        var samePerfume = working.Clone();
        samePerfume.PerfumeId = saved.PerfumeId;
        return !samePerfume.Equals(saved) || ObjectsOf(saved).Except(ObjectsOf(working)).Any();

        IEnumerable<string> ObjectsOf(Coordinate outfit) => Master.Personality.CreateConfig(outfit.PerfumeId)?.PerfumeObjectPaths ?? [];
    }

    void CompleteDressup()
    {
        Toast("お着替えが完了しました", ToastType.Check);

        // Whoever saves on the way out hears of it in the room: here the notice would go with the scene.
        Service.QuestNotice.CheckProgress();
        if (mainLayer.AnimationPlaying) return;

        SoundHandler.PlaySystemSe(SeType.DressupComplete.ToName());
        // With one avatar selected, it plays Dressup and the other reacts. With none, each is
        // compared with itself, so both play Dressup.
        foreach (var avatar in avorins.Values)
            avatar.PlayAnimationOneShot(avatar == (SelectedAvorin ?? avatar) ? AnimationType.Dressup : AnimationType.DressupReactin);
    }
}
