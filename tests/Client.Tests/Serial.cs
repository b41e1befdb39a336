using System.Runtime.CompilerServices;
using Varnel.Ostrel;

// One phone a process: its clock, its folders and its tree are static.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

static class Zone
{
    /// <summary>The same on each machine.</summary>
    [ModuleInitializer]
    public static void Set() => TimeUtility.Zone = TimeUtility.TownZone;
}
