namespace Varnel.Ostrel.Outfit;

using Varnel.Ostrel.Proto;

public interface IUserFashionCood
{
    /// <summary>What the two avatars wear, or try on in a debug build.</summary>
    IReadOnlyList<Coordinate> Coordinates { get; }
}
