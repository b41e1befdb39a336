/*
 * Reads processor time, heap and allocation figures when constructed and logs their differences on
 * Dispose. The figures cover the whole process; the watched domain lends its name to the log line.
 */
namespace Corvel.Develop;

/// <summary>Logs the processor time and the memory that were spent within a <c>using</c> block.</summary>
public sealed class AppDomainMonitorDelta(AppDomain? watched = null) : IDisposable
{
    readonly AppDomain appDomain = watched ?? AppDomain.CurrentDomain;
    readonly TimeSpan thisADCpu = Environment.CpuUsage.TotalTime;
    readonly long thisADMemoryInUse = AppDomain.MonitoringSurvivedProcessMemorySize;
    readonly long thisADMemoryAllocated = GC.GetTotalAllocatedBytes(precise: true);

    public void Dispose()
    {
        // The survived figure comes from the last collection, so one is forced first. Its
        // processor time is counted as well, because CPU is read afterwards.
        GC.Collect();
        var allocated = GC.GetTotalAllocatedBytes(precise: true) - thisADMemoryAllocated;
        var survived = AppDomain.MonitoringSurvivedProcessMemorySize - thisADMemoryInUse;
        Log.Note($"FriendlyName={appDomain.FriendlyName}, CPU={(Environment.CpuUsage.TotalTime - thisADCpu).TotalMilliseconds}ms");
        Log.Note($"  Allocated {allocated:N0} bytes of which {survived:N0} survived GCs");
    }
}
