namespace Engine;

using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using SDL;

/// <summary>
/// Under X11 the library drops some of the words that an input method commits: all while Ctrl is held, as by Ctrl+M, and those of more than 63
/// bytes, about 20 Japanese letters.
/// </summary>
static unsafe class Commits
{
    const int MostBytes = 63;

    static SDL_Keymod held;

    /// <summary>Lets go of Ctrl for each commit, and tells of it by an event of its own. Call once the display is open.</summary>
    public static void Watch()
    {
        if (SDL3.SDL_GetCurrentVideoDriver() == "x11") SDL3.SDL_SetX11EventHook(&Take, 0);
    }

    /// <summary>Whether a word comes without its text, when a commit was told of.</summary>
    public static bool IsDropped(string word) =>
        Encoding.UTF8.GetByteCount(word) > MostBytes && !SDL3.SDL_HasEvent((uint)SDL_EventType.SDL_EVENT_TEXT_INPUT);

    /// <summary>Sees all that happens, before the library does. A commit is a press of key 0.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Take(nint data, nint happened)
    {
        const int keyPress = 2, keyAt = 84;
        if (held != 0) SDL3.SDL_SetModState(held);
        held = 0;
        if (*(int*)happened == keyPress && *(uint*)(happened + keyAt) == 0)
        {
            held = SDL3.SDL_GetModState();
            SDL3.SDL_SetModState(0);
            var commit = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_USER };
            SDL3.SDL_PushEvent(&commit);
        }
        return true;
    }
}
