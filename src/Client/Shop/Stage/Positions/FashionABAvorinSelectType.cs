namespace Varnel.Ostrel.Shop;

/// <summary>Which of the two avatars that model one gacha is shown.</summary>
public enum FashionABAvorinSelectType { One, Two }
