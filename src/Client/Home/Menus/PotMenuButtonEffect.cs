namespace Varnel.Ostrel.Home;

/// <summary>Marks a tab of the home footer.</summary>
public sealed class PotMenuButtonEffect : Q7ButtonEffect<FooterMenuType>;
