namespace Engine;

/// <summary>Places children one below the other.</summary>
public sealed class Column : Row
{
    private protected override int Along => 1;
}
