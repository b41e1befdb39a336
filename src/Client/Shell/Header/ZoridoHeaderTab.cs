namespace Varnel.Ostrel;

/// <summary>The currency that is earned.</summary>
public sealed class ZoridoHeaderTab : CurrencyHeaderTab;
