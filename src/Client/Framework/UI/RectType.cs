namespace Corvel.UI;

/// <summary>What a rectangle does to the texts in it. A text's own is 0.</summary>
public enum RectType { Mask = 1, Clip = 2 }
