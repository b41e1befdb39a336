namespace Varnel.Ostrel.Room;

/// <summary>A* search.</summary>
public static class PathFinder
{
    /// <summary>
    /// The nodes after the start up to the end; empty if there is no way. No node may carry the status of an earlier search.
    /// </summary>
    public static List<T> FindPath<T>(T start, T end, Func<T, IEnumerable<T>> getAdjacent, Func<T, T, float> estimate)
        where T : class, IAstarNode
    {
        start.HCost = estimate(start, end);
        start.Status = AstarNodeStatus.Open;
        start.Parent = null;
        var open = new PriorityQueue<T, float>();
        open.Enqueue(start, 0);
        while (open.TryDequeue(out var current, out _))
        {
            if (current.Status == AstarNodeStatus.Close) continue;  // it was queued again for a cheaper way

            current.Status = AstarNodeStatus.Close;
            if (current.Equals(end)) return RetracePath(current);

            var score = current.GScore + current.Cost;
            foreach (var next in getAdjacent(current))
            {
                if (next.Status != AstarNodeStatus.None && next.GScore <= score) continue;

                next.Status = AstarNodeStatus.Open;
                next.Parent = current;
                next.GScore = score;
                next.HCost = estimate(next, end);
                open.Enqueue(next, next.GScore + next.Cost + next.HCost);
            }
        }
        return [];
    }

    static List<T> RetracePath<T>(T end) where T : class, IAstarNode
    {
        var path = new List<T>();
        for (var node = end; node.Parent is T parent; node = parent) path.Add(node);
        path.Reverse();
        return path;
    }
}
