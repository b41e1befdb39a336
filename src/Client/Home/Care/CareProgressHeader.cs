namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Room;

/// <summary>The care cycle as a gauge: for a moment after each care, and all the while above the main menu.</summary>
[Screen(SubLayerType.CareProgressHeader, LayerType.Middle, LayerStyle.Toast)]
public sealed class CareProgressHeader : CareStepsToast
{
    const double CheckDelay = 0.5, PresentDelay = 2.5;

    [FromTemplate] Animator presentBox = null!;

    /// <param name="animation">Celebrates the step that has just been done, and opens the present after the last.</param>
    public void SetProgress(CareStatus status, bool animation)
    {
        if (!animation)
        {
            SetProgress(status);
            return;
        }

        var justDone = (status.NextStep == 0 ? Steps.Count : status.NextStep) - 1;
        SetProgress(status with { NextStep = justDone, Progress = 1 });
        PlayAnimationAsync(justDone).Forget(Gone);
    }

    async Task PlayAnimationAsync(int index)
    {
        await Wait.Seconds(CheckDelay, Gone);
        Steps[index].PlayCheck();
        if (index < Steps.Count - 1) return;

        await Wait.Seconds(PresentDelay - CheckDelay, Gone);
        presentBox.Play("CareProgressHeader_presentbox");
    }
}
