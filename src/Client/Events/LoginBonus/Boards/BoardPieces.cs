namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Avatar;

/// <summary>What both kinds of board do alike.</summary>
static class BoardPieces
{
    const float AvorinGap = 0.12f, AvorinSink = 0.1f;

    /// <summary>Plays a state from its start, and ends after one pass.</summary>
    public static async Task PlayAsync(this Animator animator, string state, CancellationToken token)
    {
        animator.Play(state);
        await Wait.Until(() => animator.IsEnd(), token);
    }

    /// <summary>The first stands at the cell's lower left corner, the other at its right. Only a wide tail keeps further away.</summary>
    public static void SetupAvorins(IReadOnlyList<Avorin> avorins, Box cell)
    {
        var area = cell.Rect;
        foreach (var (index, avorin) in avorins.Index())
        {
            avorin.PauseSpringBones();
            avorin.Node.SetParent(cell);
            var gap = AvorinGap + avorin.GetScale() * StageFit.Beyond(index == 0 ? avorin.Reach.Right : -avorin.Reach.Left);
            avorin.Node.Position = new(index == 0 ? area.X - gap : area.X + area.Width + gap, area.Y - AvorinSink, -1);
            avorin.ResumeSpringBones();
            avorin.Node.Active = true;
        }
    }
}
