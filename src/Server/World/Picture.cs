namespace Varnel.Ostrel.Server.World;

/// <summary>A picture that its owner has uploaded, under its file name.</summary>
public sealed class Picture : Document
{
    public long At { get; set; }
}
