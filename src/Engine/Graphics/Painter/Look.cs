namespace Engine;

/// <summary>How something is painted, beside where. BlendType: 0 normal, 1 adds light, 2 fades.</summary>
readonly record struct Look(Color Color, Material? Material = null, int BlendType = 0)
{
    public static readonly Look Plain = new(Color.White);
}
