namespace Varnel.Ostrel.Room;

/// <summary>How controllers send their agents across the floor.</summary>
public static class Walks
{
    /// <summary>How far a stroll leads, in cells.</summary>
    public const int StrollRange = 6;

    /// <summary>Way points lie more than this many cells apart.</summary>
    const float Accuracy = 3;

    public static Vector2Int[] FindPath(this ICellMap map, Vector2Int start, Vector2Int end) => map.FindPath(start, end, Accuracy);

    /// <summary>Sends an agent to a free cell near it.</summary>
    public static void RandomMoveOrderd(this ICellMap map, IPotAgent agent, int range = StrollRange)
    {
        var goal = map.GetRandomValidCellWithinRange(agent.CellPosition, range, range, static (_, _) => true);
        agent.Orderd(new MoveOrder(map.FindPath(agent.CellPosition, goal)));
    }

    /// <summary>Lets a pet that has nothing to do stroll or rest.</summary>
    public static void Roam(this ICellMap map, PotMotionObjectAgent pet, int range = StrollRange)
    {
        if (!pet.IsEmpty || !pet.Entity.Active) return;

        if (pet.CheckMove()) map.RandomMoveOrderd(pet, range);
        else pet.IdleActionOrder();
    }
}
