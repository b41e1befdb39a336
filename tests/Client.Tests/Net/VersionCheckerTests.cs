/*
 * Checks how VersionChecker judges a version against the server's minimum, current and review
 * versions: Valid and Review are returned, the other verdicts are thrown in a VersionException.
 */
namespace Client.Tests.Net;

using Varnel.Ostrel;

public sealed class VersionCheckerTests
{
    /// <summary>
    /// Below the minimum, 1.2.3 is still let through when it equals the review version. 1.10.0
    /// passes a minimum of 1.9.99 because the parts compare as numbers, not as text. Two or four
    /// parts instead of three give Unknown.
    /// </summary>
    [Theory]
    [InlineData("1.2.3", "1.0.0", "1.2.3", "1.3.0", VersionStatus.Valid)]
    [InlineData("1.2.3", "1.0.0", "1.2.2", "1.3.0", VersionStatus.UpperLimit)]
    [InlineData("1.2.3", "1.2.4", "2.0.0", "1.3.0", VersionStatus.LowerLimit)]
    [InlineData("1.2.3", "1.2.4", "2.0.0", "1.2.3", VersionStatus.Review)]
    [InlineData("1.10.0", "1.9.99", "2.0.0", "0.0.0", VersionStatus.Valid)]
    [InlineData("1.2", "1.0.0", "2.0.0", "0.0.0", VersionStatus.Unknown)]
    [InlineData("1.2.3.4", "1.0.0", "2.0.0", "0.0.0", VersionStatus.Unknown)]
    public void A_version_is_judged_by_the_servers(string version, string minimum, string current, string review, VersionStatus expected)
    {
        var checker = new VersionChecker(minimum, current, review);
        var status = expected is VersionStatus.Valid or VersionStatus.Review
            ? checker.Check(version)
            : Assert.Throws<VersionException>(() => checker.Check(version)).Status;

        Assert.Equal(expected, status);
    }

    [Fact]
    public void What_is_no_number_is_no_verdict() =>
        Assert.Throws<FormatException>(() => new VersionChecker("1.0.0", "1.0.0", "").Check("1.0.0"));
}
