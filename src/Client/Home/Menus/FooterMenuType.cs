namespace Varnel.Ostrel.Home;

/// <summary>The tabs of the home footer.</summary>
public enum FooterMenuType { Unknown = 0, MainMenu = 1, Coordinate = 2, PeloraNote = 3, Gacha = 4, Visit = 5, Active = 7, Memories = 8 }
