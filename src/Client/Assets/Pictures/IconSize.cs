/*
 * Selects which picture of an item is wanted; SpriteWaiter remembers only S.
 */
namespace Varnel.Ostrel;

public enum IconSize { S, L }
