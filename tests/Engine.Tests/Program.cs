using Engine.Tests.Device;

namespace Engine.Tests;

/// <summary>What a test starts as a process of its own, to kill it.</summary>
static class Program
{
    static void Main(string[] args)
    {
        if (args is ["save", var folder]) PrefsTests.SaveForever(folder);
    }
}
