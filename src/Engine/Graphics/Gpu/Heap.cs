namespace Engine;

using System.Runtime.InteropServices;

/// <summary>The memory that the collector doesn't manage: pages on their way to the graphics driver, and the driver's own.</summary>
static partial class Heap
{
    const int MmapThreshold = -3, Large = 256 << 10;

    /// <summary>
    /// Linux raises its limit for blocks that go straight back to the system with each large one freed, up to 32 MB.
    /// After a room's pages it would keep some 100 MB that nobody uses.
    /// </summary>
    public static void ReturnLargeBlocks() => OnLinux(static () => SetOption(MmapThreshold, Large));

    /// <summary>Returns to the system the gaps that small pages have left between blocks in use.</summary>
    public static void ReturnFreePages() => OnLinux(static () => Trim(0));

    static void OnLinux(Func<int> call)
    {
        if (!OperatingSystem.IsLinux()) return;

        try
        {
            _ = call();
        }
        catch (EntryPointNotFoundException)
        {
            // Other C libraries neither have these functions nor need them.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint spare);
}
