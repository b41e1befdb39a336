namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Avatar;

/// <summary>What both kinds of board do alike.</summary>
static class BoardPieces
{
    const float AvorinGap = 0.12f, AvorinSink = 0.1f;

    /// <summary>How much of a cell a hat or a tail may cover.</summary>
    const float Overlap = 0.15f;

    /// <summary>Plays a state from its start, and ends after one pass.</summary>
    public static async Task PlayAsync(this Animator animator, string state, CancellationToken token)
    {
        animator.Play(state);
        await Wait.Until(() => animator.IsEnd(), token);
    }

    /// <summary>The first stands at the cell's lower left corner, the other at its right, and so far aside that the reward shows.</summary>
    public static void SetupAvorins(IReadOnlyList<Avorin> avorins, Box cell)
    {
        var area = cell.Rect;
        foreach (var (index, avorin) in avorins.Index())
        {
            avorin.PauseSpringBones();
            avorin.Node.SetParent(cell);
            var inward = avorin.GetScale() * (index == 0 ? avorin.Reach.Right : -avorin.Reach.Left);
            var gap = Math.Max(AvorinGap, inward - Overlap);
            avorin.Node.Position = new(index == 0 ? area.X - gap : area.X + area.Width + gap, area.Y - AvorinSink, -1);
            avorin.ResumeSpringBones();
            avorin.Node.Active = true;
        }
    }
}
