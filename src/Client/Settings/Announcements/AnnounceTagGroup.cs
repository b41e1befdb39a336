namespace Varnel.Ostrel.Settings;

/// <summary>The groups into which the list sorts announcements. Their numbers are stored.</summary>
public enum AnnounceTagGroup { Other, Shop, Campaign, Bug, Update, AllWithoutBug }
