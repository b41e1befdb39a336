namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Tutorial;

// When which guide runs in a visited room, and what follows its end.
partial class PotVisitScene
{
    /// <summary>While there is one, taps on the tree go to it.</summary>
    IProcess? tutorialProcess;

    enum Guide { First, Second, Third, PeloraNote, Album }

    /// <summary>The guide that begins with the arrival. Its buttons are locked before the player sees them.</summary>
    (Guide Guide, TutorialFlag? Seen)? FindGuide()
    {
        var tutorial = UserModel.Tutorial;
        var isFirstRandom = TemporaryData.Pop(TemporaryKey.FirstRandomTutorial, defaultValue: false);
        if (tutorial.Step == TutorialStep.FirstWatering) return (Guide.First, null);
        if (isFirstRandom) return (Guide.Second, TutorialFlag.FirstTutorialRandomVisit);
        if (IsDue(TutorialFlag.VisitPotPeloraNote, after: TutorialFlag.OpenPeloraNote)) return (Guide.PeloraNote, TutorialFlag.VisitPotPeloraNote);
        if (IsDue(TutorialFlag.VisitPotAlbum, after: TutorialFlag.ReleaseMemoriesPhoto)) return (Guide.Album, TutorialFlag.VisitPotAlbum);
        return null;

        bool IsDue(TutorialFlag tip, TutorialFlag after) => tutorial.IsCompleted(after) && !tutorial.IsCompleted(tip);
    }

    void LeadHomeIfQuestsOpen()
    {
        var tutorial = UserModel.Tutorial;
        if (!tutorial.IsCompleted(TutorialFlag.FirstQuest) && tutorial.IsOpenQuest(out _)) StartGuide(Guide.Third, seen: null);
    }

    /// <param name="seen">Set at the guide's end. One without a flag leads home, so its arrow stays until the player leaves.</param>
    void StartGuide(Guide guide, TutorialFlag? seen)
    {
        var module = new VisitProcessModule(
            model, cameraHandler, avorinController, currentTree!, actionEffector, globalHeader, footer, header, hideButton,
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
            Service.Tutorial.MarkSeen(flag);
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
