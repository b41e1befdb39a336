namespace Varnel.Ostrel.Server.World;

/// <summary>The last id given out.</summary>
sealed class Counter : Document
{
    public long Last { get; set; }
}
