namespace Engine;

using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;

/// <summary>
/// Under X11 the library drops some of the words that an input method commits: those of more than 63 bytes, about 20 Japanese letters, and all
/// while Ctrl is held.
/// </summary>
static unsafe class Commits
{
    /// <summary>Each comes with an event of its own now, before its text. Call once the display is open.</summary>
    public static void Watch()
    {
        if (SDL3.SDL_GetCurrentVideoDriver() == "x11") SDL3.SDL_SetX11EventHook(&Tell, 0);
    }

    /// <summary>X11 reports a commit as a press of key 0.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Tell(nint data, nint happened)
    {
        const int keyPress = 2, keyAt = 84;
        if (*(int*)happened == keyPress && *(uint*)(happened + keyAt) == 0)
        {
            var commit = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_USER };
            SDL3.SDL_PushEvent(&commit);
        }
        return true;
    }
}
