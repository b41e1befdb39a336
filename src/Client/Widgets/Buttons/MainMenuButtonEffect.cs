namespace Varnel.Ostrel;

/// <summary>Marks a button of the home menus while there is news for it.</summary>
public sealed class MainMenuButtonEffect : Q7ButtonEffect<MainMenuType>;
