namespace Varnel.Ostrel.Room;

/// <summary>What a tap on the tree offers.</summary>
public enum TreeAction { None, Water, Harvest, OwnerBonus, Peeping, OpenProfile, CreateWaterNote, CreateHarvestNote }
