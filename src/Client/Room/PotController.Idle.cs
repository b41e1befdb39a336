/*
 * Picks idle actions for pets and avatars, driven by Update. Pets play with an avatar in reach or
 * roam. Avatars get single orders while duoOrderQueue is empty; a joint order put there stops that
 * choice until everybody is idle and PlayDuoOrder has handed it out.
 */
namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;
using static Varnel.Ostrel.Avatar.AvorinDef;

public sealed partial class PotController
{
    /// <summary>How far a pet may stand, in room units, to the side of the avatar that it plays with, and above or below.</summary>
    const float PetReach = 2;

    /// <summary>From the left avatar of a pair to the right one.</summary>
    static readonly Vector2Int pairStep = new(2, -2);

    PotAvorinAgent LeftAgent => agents[0].Position.X < agents[1].Position.X ? agents[0] : agents[1];

    /// <summary>A need makes everybody restless.</summary>
    int StrollRange => CareStatus == CareType.CareNone ? Walks.StrollRange : 2 * Walks.StrollRange;

    /// <summary>Once a frame: gives whoever has nothing to do something to do.</summary>
    public void Update()
    {
        foreach (var pet in objectAgents)
            if (!TryInteract(pet)) map.Roam(pet, StrollRange);

        // Pets go on above even when the avatars are stopped; only the waiting joint orders are
        // dropped.
        if (isStop || agents.Length == 0 || !IsOperable) duoOrderQueue.Clear();
        else if (duoOrderQueue.Count == 0) ChooseActions();
        else if (AllIdle()) PlayDuoOrder();
    }

    PotAvorinAgent PartnerOf(PotAvorinAgent agent) => agents[agent == agents[0] ? 1 : 0];

    Direction FacingPartner(PotAvorinAgent agent) =>
        PartnerOf(agent).Position.X < agent.Position.X ? Direction.LEFT_DOWN : Direction.RIGHT_DOWN;

    void ChooseActions()
    {
        var together = agents[0].CheckCoordinate() && agents[1].CheckCoordinate();
        foreach (var agent in agents)
        {
            if (!agent.IsEmpty) continue;
            if (together)
            {
                // By chance one avatar walks to its partner already now; otherwise PlayDuoOrder
                // brings the pair together later.
                if (Dice.Next(0, 2) == 0) MoveToAdjacent(agent);
                RandomCoordinateAnimationOrder();
                // One joint order serves both avatars, so the other one must not roll again.
                return;
            }
            if (agent.CheckMove()) map.RandomMoveOrderd(agent, StrollRange);
            else agent.RandomActionOrder();
        }
    }

    /// <summary>A pair that stands apart first meets in the middle.</summary>
    void PlayDuoOrder()
    {
        if (!IsAdjacent())
        {
            var middle = IsometricProjection.ToIsometricSpace(Vector3.Lerp(agents[0].Position, agents[1].Position, 0.5f));
            // The order stays in the queue and is taken out only once the pair is idle and
            // adjacent.
            SendTo(OrderReason.Operate, CareStatus, startReaction: false, map.GetTargetAdjacentCells(middle, avorins));
            return;
        }
        HandOut(duoOrderQueue.Dequeue());
    }

    bool IsAdjacent()
    {
        var left = LeftAgent;
        var right = PartnerOf(left);
        // With the left avatar on cell (3, 5), the right one must stand on (5, 3), and they must
        // face each other.
        return right.CellPosition - left.CellPosition == pairStep
            && left.Direction == Direction.RIGHT_DOWN && right.Direction == Direction.LEFT_DOWN;
    }

    void MoveToAdjacent(PotAvorinAgent agent)
    {
        var partner = PartnerOf(agent);
        var facing = FacingPartner(agent);
        // Facing left means that the agent is the right one of the pair: a partner on (3, 5) gives
        // (5, 3), otherwise (1, 7).
        var target = facing == Direction.LEFT_DOWN ? partner.CellPosition + pairStep : partner.CellPosition - pairStep;
        if (partner.CurrentOrder != OrderType.Move && CellMap.IsValidCell(target))
            agent.Orderd(new MoveOrder(map.FindPath(agent.CellPosition, target), FinishDirection: facing));
    }

    void RandomCoordinateAnimationOrder()
    {
        var roll = Dice.Next(0, 100);
        // With a need, even rolls wait, and the odd ones left are never multiples of 10, so the
        // pair sits only without a need. A roll of 40 waits with a need and sits without one.
        if (CareStatus != CareType.CareNone && roll % 2 == 0) duoOrderQueue.Enqueue(new DuoWaitOrder());
        else if (roll % 10 == 0) duoOrderQueue.Enqueue(new DuoSitOrder(Dice.Next(4, 9)));
        else if (AnimationTypeDefine.GetRandomCoordAnimations([.. agents.Select(agent => agent.Entity.Personality)]) is { } roles)
        {
            var first = Dice.Next(0, 2);
            duoOrderQueue.Enqueue(new DuoAnimationOrder(roles[first], roles[1 - first]));
        }
    }

    /// <summary>A pet plays with an avatar that stands before it and looks at it.</summary>
    bool TryInteract(PotMotionObjectAgent pet)
    {
        if (!pet.Entity.Active || operable.Value is OrderReason.Care or OrderReason.Tree or OrderReason.FureaiPreview) return false;

        var looksRight = IsRight(pet.Direction);
        foreach (var agent in agents)
        {
            var way = agent.Position - pet.Position;
            // Mirrors X for a pet that looks left: an avatar at -1.5 counts as 1.5 ahead, within
            // reach.
            if (Math.Abs(way.Y) > PetReach || (looksRight ? way.X : -way.X) is < 0 or > PetReach) continue;
            if (IsRight(agent.Direction) == looksRight || !agent.CanInteractWithObject() || !pet.CanInteract()) continue;

            agent.Orderd(new AnimationOrder(AnimationType.ItemInteract1 + Dice.Next(0, 3)));
            pet.Orderd(new InteractOrder());
            return true;
        }
        return false;
    }
}
