namespace ContentBuilder.Sounds;

/// <summary>A reverb's level in dB, and its length in seconds.</summary>
readonly record struct RoomSize(double Level, double Seconds)
{
    public static RoomSize Parse(SourceLine line) => line.Words is [_, var level, var seconds]
        && new RoomSize(line.Number(level), line.Number(seconds)) is { Seconds: > 0.05 and <= 10 } room
        ? room
        : throw line.Fault("expected dB and seconds");
}
