namespace Varnel.Ostrel;

using System.Diagnostics;

/// <summary>Times how a scene loads.</summary>
public sealed class TimeLogger(Stopwatch sw)
{
    public void Start() => sw.Restart();

    public void Stop() => sw.Stop();
}
