namespace Engine;

using System.Runtime.InteropServices;

/// <summary>The memory that the collector doesn't manage: pages on their way to the graphics driver, and the driver's own.</summary>
static partial class Heap
{
    const int MmapThreshold = -3, Large = 1 << 20;

    /// <summary>
    /// Linux raises its limit for blocks that go straight back to the system with each large one freed, up to 32 MB.
    /// After a room's pages it would keep some 100 MB that nobody uses.
    /// </summary>
    public static void ReturnLargeBlocks()
    {
        if (!OperatingSystem.IsLinux()) return;

        try
        {
            _ = SetOption(MmapThreshold, Large);
        }
        catch (EntryPointNotFoundException)
        {
            // Other C libraries have no such limit.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
