/*
 * Names the kind of an order or action; DuoSit, for instance, marks one avatar's part of a shared
 * order.
 */
namespace Varnel.Ostrel.Room;

public enum OrderType
{
    Empty, Wait, Move, Sit, Animation, PersonalityAnimation, RandomAnimation, DuoWait, DuoMove, DuoSit, DuoAnimation, Interact,
}
