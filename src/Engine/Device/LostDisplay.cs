namespace Engine;

using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

/// <summary>Under X11 a display that ends before its programs, as when the player logs out, takes them along at once.</summary>
static unsafe partial class LostDisplay
{
    /// <summary>Lets the listeners of <see cref="Device.Quitting"/> save first. Call once the display is open.</summary>
    public static void Watch()
    {
        if (SDL.SDL3.SDL_GetCurrentVideoDriver() == "x11") SetHandler(&End);
    }

    /// <summary>The program exits when this returns.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int End(nint display)
    {
        Device.Window = null;
        Device.End();
        return 0;
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XSetIOErrorHandler")]
    private static partial nint SetHandler(delegate* unmanaged[Cdecl]<nint, int> handler);
}
