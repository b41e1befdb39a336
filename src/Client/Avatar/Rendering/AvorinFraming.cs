namespace Varnel.Ostrel.Avatar;

/// <summary>What a picture shows of a standing avatar: the height of its middle above the feet, and half of the height that it shows.</summary>
public readonly record struct AvorinFraming(float Middle, float Size)
{
    const float Air = 0.12f, Most = 1.4f;

    public float Top => Middle + Size;
    public float Bottom => Middle - Size;

    /// <summary>The same where the avatar fits in; else it takes in the hat, up to a limit that keeps the face large.</summary>
    /// <param name="height">See <see cref="Avorin.Height"/>.</param>
    public AvorinFraming Fit(float height)
    {
        if (height <= Top) return this;

        var lacking = Math.Min(height + Air - Top, Most);
        return new(Middle + lacking / 2, Size + lacking / 2);
    }
}
