namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Tutorial;

// The first visit's guide, and what later visits say in passing about the host's buttons.
partial class PotVisitScene
{
    /// <summary>For a player who rests in a neighbour's room, each with the tip that must have come before.</summary>
    static readonly (TutorialFlag Tip, TutorialFlag After, string Message)[] tips =
    [
        (TutorialFlag.VisitPotPeloraNote, TutorialFlag.OpenPeloraNote,
            "<b>ノート</b>から、その人が公開している\nペローラノートを見ることができます"),
        (TutorialFlag.VisitPotAlbum, TutorialFlag.ReleaseMemoriesPhoto,
            "<b>アルバム</b>から、その人のフォトを\n見ることができます"),
    ];

    /// <summary>While there is one, taps on the tree go to it.</summary>
    IProcess? tutorialProcess;

    /// <summary>Speaks of one of the host's buttons. Whoever gets busy at that moment is left alone until the next rest.</summary>
    async Task SuggestAsync()
    {
        Leisure rest;
        do rest = await Leisure.WaitAsync(LayerHandler, () => IsInRoom && IsOperable && !hideButton.IsHide, Left);
        while (!await ExplainAsync() && !rest.Lasts);

        async Task<bool> ExplainAsync()
        {
            var tutorial = UserModel.Tutorial;
            var (tip, _, message) = tips.FirstOrDefault(row => tutorial.IsCompleted(row.After) && !tutorial.IsCompleted(row.Tip));
            if (tip == TutorialFlag.Unknwn || !await tutorial.MayInterruptAsync(tip, rest: rest).WaitAsync(Left)) return false;

            (await OpenAsync<TutorialHint>(LayerType.Back)).Setup(message);
            await tutorial.UpdateFlagAsync(tip);
            return true;
        }
    }

    void StartGuide()
    {
        if (currentTree == null) return;

        var module = new VisitProcessModule(
            model, cameraHandler, avorinController, currentTree, actionEffector, globalHeader, footer, header, hideButton,
            Service.ItemGetAnimation);
        module.EnableTap += SetActiveGesture;
        var process = new VisitProcessFirst(LayerHandler, module).AddTo(stay!);
        tutorialProcess = process;
        BackKeyIgnore = true;
        process.Start(() => BackKeyIgnore = false);
    }
}
