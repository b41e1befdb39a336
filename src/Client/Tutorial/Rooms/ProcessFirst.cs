/*
 * Guides the player from the first watering to the choice of a random visit. RunAsync picks its
 * stages by the step: PotPreset runs them all, FirstWatering begins with the talk about visits,
 * and another step returns without calling onFinish. The stages run strictly one after another,
 * and their waits on layers and taps are tied to Gone, which cuts the chain when the guide goes.
 * RunAsync itself ends once the visit menu is set up; onFinish is called later, from the menu's
 * callback.
 */
namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Home;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;

/// <summary>The first watering of the own tree, and the way out to the first visit.</summary>
public sealed class ProcessFirst(LayerHandler layer, IUserContentStatus contentStatus, ProcessModule module)
    : AbstractRoomProcess(layer, module)
{
    const double FruitDelay = 1.5;

    protected override async Task RunAsync(TutorialStep step, Action onFinish)
    {
        if (step is not (TutorialStep.PotPreset or TutorialStep.FirstWatering)) return;

        if (step == TutorialStep.PotPreset)
        {
            await GuideWaterAsync();
            await GuideFruitAsync();
        }
        await TellAsync("つぎはペロリンと一緒に\n<b>おでかけ</b>してみましょう");
        await RunVisitAsync();
        await OpenSelectVisitMenuAsync(onFinish);
    }

    async Task GuideWaterAsync()
    {
        await TellAsync(
            "素敵なネスタヴァルになって\nペロリンも喜んでいますね",
            "ネスタヴァルでは\n様々なインテリアを飾ることができます\n気に入ったインテリアを見つけたら模様替えしてくださいね",
            "さっそくペロリンにペローラツリーの水やりを\nお願いしてみましょう");
        // The reward isn't needed here, only the hold on the header's counters, which is let go
        // after the watering animation has played.
        var (_, gains) = await WaterAsync(TutorialFlag.FirstTutorialWater);
        await PlayAsync(new TreeAnimation(Module.AvorinController.GetPhysiologyList()).PlayWatering);
        gains.Dispose();
    }

    async Task GuideFruitAsync()
    {
        await WaitAsync(FruitDelay);
        await TellAsync(
            "水やりをすると<b>ペローラレベルの経験値</b>が\nもらえます\nレベルアップが楽しみですね",
            "ペローラツリーは水やりをすると\n少しずつ力をたくわえ\nやがて<b>木の実</b>をみのらせます",
            "今はまだ、\nもう少しお水が必要みたいですね");
    }

    /// <summary>Ends when the player has chosen the footer's visit tab.</summary>
    async Task RunVisitAsync()
    {
        var footer = await Layer.OpenAsync<PotMainFooter>().WaitAsync(Gone);
        // Turns the footer's callback into something to await. TrySetResult lets a second tap
        // pass, where SetResult would throw.
        var chosen = new TaskCompletionSource();
        footer.SetFooterButtonOnly(FooterMenuType.Visit);
        await footer.SetupTutorialAsync(FooterMenuType.Visit, contentStatus, _ => chosen.TrySetResult()).WaitAsync(Gone);
        Arrow.Set(footer.GetButtonPosition(FooterMenuType.Visit), ButtonArrowOffset);
        await chosen.Task.WaitAsync(Gone);
        footer.SetFooterButtonOnly(FooterMenuType.Unknown);
    }

    /// <summary>The menu stays until the scene is left, so that the player can ask again if the visit fails.</summary>
    async Task OpenSelectVisitMenuAsync(Action onFinish)
    {
        var menu = await Layer.OpenAsync<PotMainVisitMenu>().WaitAsync(Gone);
        menu.Setup(tutorial: true, notice: null, OnSelectVisitMenu, onClose: null);
        await Wait.Frames(1, Gone);
        Arrow.Set(menu.RandomButtonPosition, ButtonArrowOffset);

        // Other menu entries are ignored and leave the arrow in place. As the menu stays open,
        // onFinish can be called again by a later tap on the random visit.
        void OnSelectVisitMenu(MainMenuType type)
        {
            if (type != MainMenuType.VisitRandom) return;
            Arrow.Close();
            onFinish();
        }
    }
}
