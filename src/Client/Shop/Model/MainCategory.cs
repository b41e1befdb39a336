namespace Varnel.Ostrel.Shop;

/// <summary>The shop's tabs.</summary>
public enum MainCategory { VoziGacha, ZoridoGacha, ZoridoShop, Shop }
