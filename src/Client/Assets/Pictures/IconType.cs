/*
 * Groups items by picture folder; SpriteWaiter has none for Unknown.
 */
namespace Varnel.Ostrel;

public enum IconType { Unknown, System, Fashion, Pot, Badge, Fruit, Perfume, EventTicket }
