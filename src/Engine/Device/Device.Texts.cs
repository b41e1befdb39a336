namespace Engine;

using System.Reflection;
using System.Runtime.InteropServices;

public static partial class Device
{
    static string? version;

    /// <summary>The game was made for phones of this kind and decides by this name what it may do.</summary>
    public const string Platform = "Android";

    /// <summary>Three numbers, such as "1.2.3"; the program's own unless set.</summary>
    public static string Version
    {
        get => version ??= (Assembly.GetEntryAssembly()?.GetName().Version ?? new(1, 0, 0)).ToString(3);
        set => version = value;
    }

    /// <summary>A random name for this installation, kept on disk.</summary>
    public static string Id
    {
        get
        {
            const string Key = "DeviceId";
            if (!Prefs.Has(Key))
            {
                Prefs.Set(Key, Guid.NewGuid().ToString("N"));
                Prefs.Save();
            }
            return Prefs.Get(Key);
        }
    }

    /// <summary>What everything is painted through.</summary>
    public const string Graphics = "OpenGL";

    public static string Os => RuntimeInformation.OSDescription;
    public static string Model => "Desktop";
    public static string Processor => RuntimeInformation.OSArchitecture.ToString();

    /// <summary>Megabytes.</summary>
    public static int Memory => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);
}
