namespace Varnel.Ostrel;

/// <summary>Values that last until the title or the end of the program.</summary>
public sealed class TemporaryData : Corvel.TemporaryData<TemporaryKey>;
