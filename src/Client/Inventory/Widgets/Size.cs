namespace Varnel.Ostrel.Inventory;

/// <summary>The side length of a <see cref="CommonItem"/>.</summary>
public enum Size { X64 = 64, X88 = 88, X104 = 104, X128 = 128, X136 = 136, X140 = 140, X160 = 160, X192 = 192, X224 = 224 }
