namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Room;

/// <summary>A toast with the steps of the care cycle.</summary>
public abstract class CareStepsToast : ToastLayer
{
    protected IReadOnlyList<CareStepView> Steps => field ??= Node.Below<CareStepView>(sleeping: true);

    /// <summary>Marks the steps before the next one as done, and shows how much of the wait is over.</summary>
    public void SetProgress(CareStatus status)
    {
        foreach (var (index, (step, need)) in Steps.Zip(status.Types).Index())
        {
            var isDone = index < status.NextStep;
            step.Show(GetSprite(need), isDone ? 1 : index == status.NextStep ? status.Progress : 0, isDone);
        }
    }
}
