/*
 * Compares a version, number by number, with three others. Equality with the review version is
 * tested first, so that one passes even outside the range from minimum to current, whose two ends
 * pass as well.
 */
namespace Varnel.Ostrel;

using System.Globalization;

/// <summary>Judges the program's version by those that the server names.</summary>
public sealed class VersionChecker(string minimumVersion, string currentVersion, string reviewVersion)
{
    /// <summary>Gives <see cref="VersionStatus.Review"/> or <see cref="VersionStatus.Valid"/>, or fails.</summary>
    public VersionStatus Check(string version)
    {
        var own = ParseVersion(version);
        if (own == ParseVersion(reviewVersion)) return VersionStatus.Review;
        if (own.CompareTo(ParseVersion(minimumVersion)) < 0) throw new VersionException(VersionStatus.LowerLimit);
        if (own.CompareTo(ParseVersion(currentVersion)) > 0) throw new VersionException(VersionStatus.UpperLimit);

        return VersionStatus.Valid;
    }

    static (int Major, int Minor, int Patch) ParseVersion(string text)
    {
        // Compared as numbers, 1.10.0 is above 1.9.0. "1.2" has two parts and ends as Unknown,
        // while a part that is no number makes int.Parse throw its own exception.
        var numbers = text.Split('.').Select(part => int.Parse(part, NumberStyles.Integer, CultureInfo.InvariantCulture)).ToArray();
        return numbers is [var major, var minor, var patch] ? (major, minor, patch) : throw new VersionException(VersionStatus.Unknown);
    }
}
