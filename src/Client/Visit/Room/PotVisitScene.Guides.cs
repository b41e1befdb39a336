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

    /// <summary>The toasts that follow a reward have their say first.</summary>
    const double RewardSeconds = 1;

    /// <summary>While there is one, taps on the tree go to it.</summary>
    IProcess? tutorialProcess;

    enum Guide { First, Second, Third, PeloraNote, Album }

    bool MaySuggest() => IsInRoom && IsOperable && !hideButton.IsHide && tutorialProcess == null;

    async Task SpeakAsync()
    {
        // The first random visit may have failed to start, and the player gone elsewhere since.
        if (TemporaryData.Pop(TemporaryKey.FirstRandomTutorial, defaultValue: false) && content.Visit.VisitType == VisitType.Random)
        {
            await Leisure.WaitAsync(LayerHandler, MaySuggest, Left);
            await OfferAsync(
                await OpenAsync<TutorialHint>(), Guide.Second, TutorialFlag.FirstTutorialRandomVisit,
                "<b>きままに</b>のおでかけでは\nいろいろな人に出会えます");
        }
        await SuggestAsync();
    }

    /// <summary>Speaks of one of the host's buttons. Whoever gets busy at that moment is left alone until the next rest.</summary>
    async Task SuggestAsync()
    {
        Leisure rest;
        do rest = await Leisure.WaitAsync(LayerHandler, MaySuggest, Left);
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

    /// <summary>
    /// A level gained here has opened the quests. Whoever wants to hear more is led home, where their guide goes on. The others hear of it
    /// there, another time.
    /// </summary>
    async Task TellOfQuestsAsync()
    {
        var tutorial = UserModel.Tutorial;
        if (tutorial.IsCompleted(TutorialFlag.FirstQuest) || !tutorial.IsOpenQuest(out var level) || UserModel.Account.Level != level) return;

        var rest = await Leisure.WaitAsync(LayerHandler, MaySuggest, Left, RewardSeconds);
        if (!await tutorial.MayInterruptAsync(isOpened: true, rest: rest).WaitAsync(Left)) return;

        await OfferAsync(
            await OpenAsync<TutorialHint>(LayerType.Back), Guide.Third, seen: null, "<b>クエスト</b>で遊べるようになりました！");
    }

    /// <summary>Whoever has read it and passes it by isn't asked again.</summary>
    async Task OfferAsync(TutorialHint hint, Guide guide, TutorialFlag? seen, string message)
    {
        avorinController.Operable.Skip(1).Where(isOperable => !isOperable).Subscribe(_ => hint.Close()).AddTo(hint);
        if (await hint.OfferAsync(message).WaitAsync(Left)) StartGuide(guide, seen);
        else if (seen is { } flag && !Service.Tutorial.ComesAgain(flag, hint)) await UserModel.Tutorial.UpdateFlagAsync(flag);
    }

    /// <param name="seen">Set at the guide's end. One that leads home has none, and its arrow stays until the player leaves.</param>
    void StartGuide(Guide guide, TutorialFlag? seen)
    {
        if (currentTree == null) return;

        var module = new VisitProcessModule(
            model, cameraHandler, avorinController, currentTree, actionEffector, globalHeader, footer, header, hideButton,
            Service.ItemGetAnimation);
        module.EnableTap += SetActiveGesture;
        var process = CreateProcess(guide, module).AddTo(stay!);
        tutorialProcess = process;
        if (guide == Guide.Third) TemporaryData.Add(TemporaryKey.IsLedToQuests, true);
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
        Guide.Third => new VisitProcessThird(LayerHandler, module),
        Guide.PeloraNote => new VisitProcessPeloraNote(LayerHandler, module),
        _ => new VisitProcessAlbum(LayerHandler, module),
    };
}
