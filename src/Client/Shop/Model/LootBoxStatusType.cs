namespace Varnel.Ostrel.Shop;

/// <summary>Which themes a list holds: those on sale, those that have ended, or those that offer the trial draw.</summary>
public enum LootBoxStatusType { Normal, Closed, Trial }
