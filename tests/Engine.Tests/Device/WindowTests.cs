/*
 * Replays scripts of input-method events through SDL's queue into a Window and compares the text
 * that comes out with the letters expected. Each step is pushed and the window drained before the
 * next one, while a click is no event but a direct call of StopTyping.
 */
using System.Runtime.InteropServices;
using SDL;

namespace Engine.Tests.Device;

public unsafe class WindowTests
{
    [Theory]
    [InlineData("compose う, click, compose, commit, text う, compose み, compose, commit, text み", "み")]
    [InlineData("compose う, click, key, compose, commit, text う, compose み, compose, commit, text み", "み")]  // Shift overtook the answer
    [InlineData("compose A, click, compose, key, key, text A, key, text n", "An")]  // no answer, and the input method is off
    public void A_word_cut_off_by_a_click_comes_no_second_time_and_costs_no_letter_typed_after_it(string happened, string typed)
    {
        SDL3.SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_EVENTS);
        var window = new Window();
        var taken = "";
        foreach (var step in happened.Split(", "))
        {
            if (step == "click")
            {
                window.StopTyping();
                continue;
            }

            // The added space gives every step a second word, so "commit" splits into "commit" and
            // an empty text instead of failing at words[1].
            var words = $"{step} ".Split(' ');
            var text = Marshal.StringToCoTaskMemUTF8(words[1]);
            var e = new SDL_Event
            {
                type = (uint)(words[0] switch
                {
                    "compose" => SDL_EventType.SDL_EVENT_TEXT_EDITING,
                    "commit" => SDL_EventType.SDL_EVENT_USER,
                    "text" => SDL_EventType.SDL_EVENT_TEXT_INPUT,
                    _ => SDL_EventType.SDL_EVENT_KEY_DOWN,
                }),
            };
            if (words[0] is "compose" or "text") e.text.text = (byte*)text;
            SDL3.SDL_PushEvent(&e);
            while (window.Next(out var next))
                if (next.Kind == WindowEventKind.Text) taken += next.Text;
            // The event holds only this raw pointer, so the text may be freed only once the queue
            // is drained.
            Marshal.FreeCoTaskMem(text);
        }
        SDL3.SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_EVENTS);
        Assert.Equal(typed, taken);
    }
}
