namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Tutorial;

// When which guide runs in a visited room, and what follows its end.
partial class PotVisitScene
{
    /// <summary>The lessons for a player who rests in a neighbour's room, each with the one that must have come before.</summary>
    static readonly (TutorialFlag Tip, Guide Guide, TutorialFlag After)[] tips =
    [
        (TutorialFlag.VisitPotPeloraNote, Guide.PeloraNote, TutorialFlag.OpenPeloraNote),
        (TutorialFlag.VisitPotAlbum, Guide.Album, TutorialFlag.ReleaseMemoriesPhoto),
    ];

    /// <summary>While there is one, taps on the tree go to it.</summary>
    IProcess? tutorialProcess;

    enum Guide { First, Second, PeloraNote, Album }

    /// <summary>The guide that begins with the arrival. Its buttons are locked before the player sees them.</summary>
    (Guide Guide, TutorialFlag? Seen)? FindGuide()
    {
        // The guided visit may have failed to start, and the player gone elsewhere since.
        var isFirstRandom =
            TemporaryData.Pop(TemporaryKey.FirstRandomTutorial, defaultValue: false) && content.Visit.VisitType == VisitType.Random;
        if (UserModel.Tutorial.Step == TutorialStep.FirstWatering) return (Guide.First, null);
        return isFirstRandom ? (Guide.Second, TutorialFlag.FirstTutorialRandomVisit) : null;
    }

    /// <summary>Explains one of the host's buttons. Whoever gets busy at that moment is left alone until the next rest.</summary>
    async Task SuggestAsync()
    {
        Leisure rest;
        do rest = await Leisure.WaitAsync(LayerHandler, () => IsInRoom && IsOperable && !hideButton.IsHide, Left);
        while (!await ExplainAsync() && !rest.Lasts);

        async Task<bool> ExplainAsync()
        {
            var tutorial = UserModel.Tutorial;
            var (tip, guide, _) = tips.FirstOrDefault(row => tutorial.IsCompleted(row.After) && !tutorial.IsCompleted(row.Tip));
            if (tip == TutorialFlag.Unknwn || !await tutorial.MayInterruptAsync(tip, rest: rest).WaitAsync(Left)) return false;

            StartGuide(guide, tip);
            return true;
        }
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
