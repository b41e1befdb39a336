namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Tutorial;

// The first visit's guide, and what later visits say in passing. A tap on the words begins a guide.
partial class PotVisitScene
{
    /// <summary>For a player who rests in a neighbour's room, each with the tip that must have come before.</summary>
    static readonly (TutorialFlag Tip, TutorialFlag After, Guide Guide, string Message)[] tips =
    [
        (TutorialFlag.VisitPotPeloraNote, TutorialFlag.OpenPeloraNote, Guide.PeloraNote,
            "<b>ノート</b>から、その人が公開している\nペローラノートを見ることができます"),
        (TutorialFlag.VisitPotAlbum, TutorialFlag.ReleaseMemoriesPhoto, Guide.Album,
            "<b>アルバム</b>から、その人のフォトを\n見ることができます"),
    ];

    /// <summary>While there is one, taps on the tree go to it.</summary>
    IProcess? tutorialProcess;

    enum Guide { First, Second, PeloraNote, Album }

    async Task SpeakAsync()
    {
        // The first random visit may have failed to start, and the player gone elsewhere since.
        if (TemporaryData.Pop(TemporaryKey.FirstRandomTutorial, defaultValue: false) && content.Visit.VisitType == VisitType.Random)
            await OfferAsync(
                await OpenAsync<TutorialHint>(), Guide.Second, TutorialFlag.FirstTutorialRandomVisit,
                "<b>きままに</b>のおでかけでは\nいろいろな人に出会えます");
        await SuggestAsync();
    }

    /// <summary>Speaks of one of the host's buttons. Whoever gets busy at that moment is left alone until the next rest.</summary>
    async Task SuggestAsync()
    {
        Leisure rest;
        do rest = await Leisure.WaitAsync(LayerHandler, () => IsInRoom && IsOperable && !hideButton.IsHide && tutorialProcess == null, Left);
        while (!await ExplainAsync() && !rest.Lasts);

        async Task<bool> ExplainAsync()
        {
            var tutorial = UserModel.Tutorial;
            var (tip, _, guide, message) = tips.FirstOrDefault(row => tutorial.IsCompleted(row.After) && !tutorial.IsCompleted(row.Tip));
            if (tip == TutorialFlag.Unknwn || !await tutorial.MayInterruptAsync(tip, rest: rest).WaitAsync(Left)) return false;

            await OfferAsync(await OpenAsync<TutorialHint>(LayerType.Back), guide, tip, message);
            return true;
        }
    }

    /// <summary>Whoever has read it and passes it by isn't asked again.</summary>
    async Task OfferAsync(TutorialHint hint, Guide guide, TutorialFlag flag, string message)
    {
        avorinController.Operable.Skip(1).Where(isOperable => !isOperable).Subscribe(_ => hint.Close()).AddTo(hint);
        if (await hint.OfferAsync(message).WaitAsync(Left)) StartGuide(guide, flag);
        else if (!Service.Tutorial.ComesAgain(flag, hint)) await UserModel.Tutorial.UpdateFlagAsync(flag);
    }

    /// <param name="seen">Set at the guide's end. The first has none: it leads home, so its arrow stays until the player leaves.</param>
    void StartGuide(Guide guide, TutorialFlag? seen)
    {
        if (currentTree == null) return;

        var module = new VisitProcessModule(
            model, cameraHandler, avorinController, currentTree, actionEffector, globalHeader, footer, header, hideButton,
            Service.ItemGetAnimation);
        module.EnableTap += SetActiveGesture;
        var process = CreateProcess(guide, module).AddTo(stay!);
        tutorialProcess = process;
        BackKeyIgnore = true;
        process.Start(Finish);

        void Finish()
        {
            BackKeyIgnore = false;
            if (seen is not { } flag) return;

            tutorialProcess?.Dispose();
            tutorialProcess = null;
            UserModel.Tutorial.UpdateFlagAsync(flag).Forget();
        }
    }

    AbstractVisitProcess CreateProcess(Guide guide, VisitProcessModule module) => guide switch
    {
        Guide.First => new VisitProcessFirst(LayerHandler, module),
        Guide.Second => new VisitProcessSecond(LayerHandler, module),
        Guide.PeloraNote => new VisitProcessPeloraNote(LayerHandler, module),
        _ => new VisitProcessAlbum(LayerHandler, module),
    };
}
