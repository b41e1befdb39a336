namespace Engine;

using System.Runtime.InteropServices;

/// <summary>The player's locale as the C library sees it. Some input methods answer only to programs that keep it.</summary>
static partial class Locale
{
    const int AllCategories = 0x1FBF, CodeSet = 14;

    /// <summary>Whether this machine has the locale that the environment names, and it writes in UTF-8.</summary>
    public static bool IsUtf8
    {
        get
        {
            if (!OperatingSystem.IsLinux()) return false;

            var own = New(AllCategories, "", 0);
            if (own == 0) return false;

            var isUtf8 = Marshal.PtrToStringUTF8(Ask(CodeSet, own)) == "UTF-8";
            Free(own);
            return isUtf8;
        }
    }

    [LibraryImport("libc", EntryPoint = "newlocale", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint New(int categories, string name, nint like);

    [LibraryImport("libc", EntryPoint = "nl_langinfo_l")]
    private static partial nint Ask(int what, nint locale);

    [LibraryImport("libc", EntryPoint = "freelocale")]
    private static partial void Free(nint locale);
}
