/*
 * A worker builds the outcome of a fetch as one object, which WebRequest then swaps in whole
 * between frames.
 */
namespace Engine;

using System.Net;

/// <summary>What came of a web request.</summary>
sealed record WebAnswer
{
    public static readonly WebAnswer None = new();

    public int Status { get; init; }
    public Failure Failure { get; init; }
    public string Error { get; init; } = "";
    public byte[] Bytes { get; init; } = [];
    public Texture? Texture { get; init; }
    /// <summary>
    /// Copies made using "with" share this dictionary, so headers filled in before the copy stay.
    /// </summary>
    public Dictionary<string, string> Headers { get; } = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>
    /// Leaves Status at 0, unlike Refused.
    /// </summary>
    public static WebAnswer Failed(Failure failure, string error) => new() { Failure = failure, Error = error };

    /// <summary>
    /// NotFound for a.png gives Status 404 and Error "404 NotFound: a.png".
    /// </summary>
    public static WebAnswer Refused(HttpStatusCode status, string path) =>
        new() { Status = (int)status, Failure = Failure.Protocol, Error = $"{(int)status} {status}: {path}" };
}
