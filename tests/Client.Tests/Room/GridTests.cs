/*
 * Tests the room's floor grid: reading the table of walkable cells, projecting cells to the
 * screen, tracking who occupies a cell, and finding ways and free cells. The map is built from the
 * cell settings in the built-in configuration, so expected cells depend on that content as well as
 * on the code. Tests place Walker objects as occupants and then query the same map.
 */
namespace Client.Tests.Room;

using System.Numerics;
using Client.Tests.Framework;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;

public sealed class GridTests : IDisposable
{
    readonly Headless phone = Headless.Start();
    readonly CellMap map;

    public GridTests() => map = new(phone.Result(Bundle.Builtin.LoadAsync<Configuration>("config/Configuration"))!.CellSettings);

    public void Dispose() => phone.Dispose();

    /// <summary>
    /// The second table holds the same grid in a rough form: signs, blanks and leading zeros still
    /// parse to 1, empty lines are skipped, and a 2 or an x counts as not walkable.
    /// </summary>
    [Theory]
    [InlineData("1,0\n0,1")]
    [InlineData(" +1,2\r\n\r\nx,01\r\n")]
    public void The_table_shows_the_grid_from_its_far_corner(string table) =>
        Assert.Equal(new[,] { { true, false }, { false, true } }, CellSettings.GetValidCells(table));

    /// <summary>
    /// The result is indexed by column, then row, and both run backwards: in a table 3 wide and 2
    /// high, the first field lands at [2, 1].
    /// </summary>
    [Fact]
    public void The_first_field_of_the_table_is_the_last_column() =>
        Assert.Equal(new[,] { { false, false }, { false, false }, { false, true } }, CellSettings.GetValidCells("1,0,0\n0,0,0"));

    [Fact]
    public void Every_cell_that_the_game_sends_somebody_to_is_walkable()
    {
        // People gather at the two diagonal neighbours of a target, as GetTargetAdjacentCells does
        // for a pair, so those cells are checked and not the target itself.
        var targets = Enum.GetValues<ItemType>().Select(RoomSlots.TypeToNearGrid).Append(Vector2Int.One)
            .SelectMany(cell => new[] { cell + new Vector2Int(-1, 1), cell + new Vector2Int(1, -1) });

        Assert.All([.. PotDefine.MyPotPosition, .. PotDefine.VisitPotPositions, .. PotDefine.VisitPotMyStartPosition, .. targets],
            cell => Assert.True(CellMap.IsValidCell(cell), $"{cell}"));
    }

    [Fact]
    public void Whoever_stands_on_the_floor_is_found_there_and_drawn_between_back_and_front_row()
    {
        foreach (var cell in AllCells())
        {
            var place = IsometricProjection.ToScreenSpace(cell);

            // The small offset keeps the point inside the cell, which shows that a position need
            // not be the exact centre to be found.
            Assert.Equal(cell, IsometricProjection.ToIsometricSpace(place + new Vector3(0.1f, -0.04f, 0)));
            Assert.InRange(IsometricProjection.CalculateOrderInLayer(place), 30, RoomSlots.TypeToOrder(ItemType.DecoRight) - 2);
        }
    }

    [Fact]
    public void A_cell_stays_with_its_first_occupant_until_that_moves_on()
    {
        Walker first = new(new(9, 9)), second = new(new(9, 9));
        map.SetCellObject(first);
        map.SetCellObject(second);
        Assert.Same(first, map.GetCellObject(9, 9));

        first.CellPosition = new(10, 9);
        // Moving is a change of CellPosition followed by another SetCellObject, which also clears
        // the old cell. The refused second walker does not inherit it.
        map.SetCellObject(first);

        Assert.Null(map.GetCellObject(9, 9));
        Assert.Same(first, map.GetCellObject(10, 9));
    }

    [Fact]
    public void A_pair_gathers_beside_its_target_or_as_near_to_it_as_there_is_room()
    {
        var other = new Walker(new(4, 6));
        map.SetCellObject(other);

        // An occupant named in the list doesn't block, so the pair gets the cells (-1, +1) and
        // (+1, -1) from the target, one of them the occupant's own.
        Assert.Equal([new(4, 6), new(6, 4)], map.GetTargetAdjacentCells(new(5, 5), [other]));
        foreach (var target in AllCells())
        {
            var pair = map.GetTargetAdjacentCells(target, []);

            Assert.All(pair, cell => Assert.True(CellMap.IsValidCell(cell) && cell != other.CellPosition, $"{target}"));
            // Stepping (1, -1) from the first cell gives the middle of the pair, which may lie at
            // most 2 from the target.
            Assert.InRange(Vector2Int.Distance(pair[0] + new Vector2Int(1, -1), target), 0, 2);
        }
    }

    [Fact]
    public void A_long_way_is_thinned_to_way_points()
    {
        // The start is left out. Of the five steps the first, the fourth and the goal remain, so
        // way points are three steps apart until the goal cuts the last stretch short.
        Assert.Equal([new(1, 1), new(4, 4), new(5, 5)], map.FindPath(new(0, 0), new(5, 5), accuracy: 3));
        Assert.Equal([new Vector2Int(6, 5)], map.FindPath(new(5, 5), new(6, 5), accuracy: 3));
        Assert.Empty(map.FindPath(new(5, 5), new(5, 5), accuracy: 3));
    }

    [Fact]
    public void A_way_leads_around_an_occupant_but_through_a_wall_of_them()
    {
        map.SetCellObject(new Walker(new(10, 10)));
        // A thinned way could pass through the cell without listing it, hence the accuracy of 0.
        Assert.DoesNotContain(new Vector2Int(10, 10), map.FindPath(new(8, 10), new(12, 10), accuracy: 0));

        // This occupant covers column 10 over all 25 rows, so there is no way around it and the
        // goal must still be reached.
        map.SetCellObject(new Walker(new(10, 0)) { Size = new(1, 25) });
        Assert.Equal(new(12, 10), map.FindPath(new(8, 10), new(12, 10), accuracy: 0)[^1]);
    }

    /// <summary>
    /// The goal (-1, 1) is off the floor; one diagonal step of (1, 1) leads to (0, 2).
    /// </summary>
    [Fact]
    public void A_goal_beside_the_floor_is_replaced_by_a_cell_on_its_diagonal() =>
        Assert.Equal(new(0, 2), map.FindPath(new(9, 9), new(-1, 1), accuracy: 3)[^1]);

    [Fact]
    public void Whoever_has_stopped_beside_the_floor_can_step_back_onto_it() =>
        Assert.Equal([new Vector2Int(0, 2)], map.FindPath(new(-1, 1), new(0, 2), accuracy: 3));

    [Fact]
    public void The_search_for_a_free_cell_finds_the_last_one_and_ends_without_any()
    {
        // With a range of 0 around (2, 2) the accepted cell lies far outside, so the search has to
        // widen to the whole floor. If nothing is accepted, the starting cell comes back.
        Assert.Equal(new(20, 20), map.GetRandomValidCellWithinRange(new(2, 2), 0, 0, (x, y) => x == 20 && y == 20));
        Assert.Equal(new(2, 2), map.GetRandomValidCellWithinRange(new(2, 2), 6, 6, (_, _) => false));
    }

    static IEnumerable<Vector2Int> AllCells() =>
        Enumerable.Range(0, 25 * 25).Select(i => new Vector2Int(i % 25, i / 25)).Where(CellMap.IsValidCell);

    sealed class Walker(Vector2Int cell) : ICellObject
    {
        public Vector2Int CellPosition { get; set; } = cell;
        /// <summary>
        /// Stays zero unless a test sets it; such a walker still occupies its one cell.
        /// </summary>
        public Vector2Int Size { get; init; }
    }
}
