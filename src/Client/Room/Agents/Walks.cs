namespace Varnel.Ostrel.Room;

/// <summary>How controllers send their agents across the floor.</summary>
public static class Walks
{
    /// <summary>How far a stroll leads, in cells.</summary>
    public const int StrollRange = 6;

    /// <summary>Way points lie more than this many cells apart.</summary>
    const float Accuracy = 3;

    /// <summary>Bodies are much larger than cells: nearer than this, in room units, one hides the other.</summary>
    const float ElbowRoom = 1.5f;

    public static Vector2Int[] FindPath(this ICellMap map, Vector2Int start, Vector2Int end) => map.FindPath(start, end, Accuracy);

    /// <summary>Sends an agent to a free cell near it.</summary>
    /// <param name="company">It keeps clear of where these stand or are going. It may be among them itself.</param>
    public static void RandomMoveOrderd(
        this ICellMap map, IPotAgent agent, int range = StrollRange, IReadOnlyList<PotAgent>? company = null)
    {
        var goal = map.GetRandomValidCellWithinRange(agent.CellPosition, range, range, (x, y) => !IsCrowded(new(x, y), agent, company));
        agent.Orderd(new MoveOrder(map.FindPath(agent.CellPosition, goal)));
    }

    /// <summary>Lets a pet that has nothing to do stroll or rest. It gives way to its company.</summary>
    public static void Roam(this ICellMap map, PotMotionObjectAgent pet, int range = StrollRange, IReadOnlyList<PotAgent>? company = null)
    {
        if (!pet.IsEmpty || !pet.Entity.Active) return;

        var givesWay = pet.CurrentOrder != OrderType.Move && IsCrowded(pet.CellPosition, pet, company);
        if (givesWay || pet.CheckMove()) map.RandomMoveOrderd(pet, range, company);
        else pet.IdleActionOrder();
    }

    /// <summary>Whether others of the company stand, or will stand, too near to a cell.</summary>
    public static bool IsCrowded(Vector2Int cell, IPotAgent self, IReadOnlyList<PotAgent>? company)
    {
        var place = IsometricProjection.ToScreenSpace(cell);
        return company?.Any(other =>
            other != self && Vector3.Distance(place, IsometricProjection.ToScreenSpace(other.Destination)) < ElbowRoom) == true;
    }
}
