namespace Varnel.Ostrel.Inventory;

/// <summary>What the inventory is open for.</summary>
public enum Mode
{
    NONE,
    NORMAL,
    PRESENT,
    RECYCLE,
    MULTI_SELECT,
    ONLY_FRUIT,
    FLEA_MARKET,
    FLEA_MARKETSELECT,
    SELECT_DESIRE,
    CLOAK_IN,
    CLOAK_OUT,
}
