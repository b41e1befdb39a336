namespace Varnel.Ostrel.Fleamarket;

/// <summary>How the store on screen was reached.</summary>
public enum FleaMarketVisitType { None, Random, Friend }
