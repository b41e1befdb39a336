namespace Engine;

using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;

/// <summary>The audio output. Its thread calls back whenever it needs samples.</summary>
sealed unsafe class SoundDevice : IDisposable
{
    const int Block = 1024;

    static readonly float[] mixed = new float[Block * 2];
    static bool failed;

    readonly SDL_AudioStream* stream;

    SoundDevice(SDL_AudioStream* stream) => this.stream = stream;

    /// <summary>Null without a device; the game then plays on in silence.</summary>
    public static SoundDevice? Open()
    {
        if (!SDL3.SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) return Missing();

        // It outlasts a garbage collection, and nobody hears the delay. PulseAudio cuts it up, others play one while the next is filled.
        var frames = SDL3.SDL_GetCurrentAudioDriver() == "pulseaudio" ? "3072" : "2048";
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, frames);
        var format = new SDL_AudioSpec { format = SDL3.SDL_AUDIO_F32, channels = 2, freq = Audio.Rate };
        var stream = SDL3.SDL_OpenAudioDeviceStream(SDL3.SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fill, 0);
        if (stream == null) return Missing();

        Audio.HasDevice = true;
        SDL3.SDL_ResumeAudioStreamDevice(stream);
        return new(stream);
    }

    public void Dispose()
    {
        SDL3.SDL_DestroyAudioStream(stream);
        Audio.HasDevice = false;
        SDL3.SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    static SoundDevice? Missing()
    {
        Log.Write($"There will be no sound: {SDL3.SDL_GetError()}", LogLevel.Warning);
        return null;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(nint _, SDL_AudioStream* stream, int wanted, int all)
    {
        for (var left = wanted / (2 * sizeof(float)); left > 0; left -= Block)
        {
            var block = mixed.AsSpan(0, Math.Min(left, Block) * 2);
            try
            {
                Audio.Mix(block);
            }
            catch (Exception failure)
            {
                block.Clear();
                if (!failed) Log.Error($"Mixing failed: {failure}");
                failed = true;
            }
            fixed (float* data = block) SDL3.SDL_PutAudioStreamData(stream, (nint)data, block.Length * sizeof(float));
        }
    }
}
