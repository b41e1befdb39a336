namespace Varnel.Ostrel;

public sealed class MainMenuButtonEffect : Q7ButtonEffect<MainMenuType>;
