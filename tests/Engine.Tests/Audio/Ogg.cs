/*
 * Encodes one channel of samples as Ogg Vorbis, decodes it again with NVorbis and generates the
 * tone to encode. Tests compare playback with Read's result, since the coding is lossy.
 */
using ContentBuilder.Sounds;
using NVorbis;

namespace Engine.Tests.Audio;

/// <summary>Makes sound files to play.</summary>
static class Ogg
{
    public static byte[] Write(float[] sound, int rate = 48000) => OggWriter.Write([sound], rate, 0.5f);

    public static float[] Read(byte[] file)
    {
        using var reader = new VorbisReader(new MemoryStream(file));
        var sound = new float[reader.TotalSamples];
        for (int count = 0, read = 1; count < sound.Length && read > 0; count += read)
            read = reader.ReadSamples(sound, count, sound.Length - count);
        return sound;
    }

    /// <summary>A tone that rises, so that every place in it sounds different.</summary>
    public static float[] Rising(double seconds, int rate = 48000, float loudness = 0.5f)
    {
        var sound = new float[(int)(seconds * rate)];
        for (var i = 0; i < sound.Length; i++)
        {
            var time = (double)i / rate;
            // The frequency is the slope of the phase, 200 + 200 * time: 200 Hz at the start and
            // 4,400 Hz after 21 s.
            sound[i] = loudness * (float)Math.Sin(2 * Math.PI * time * (200 + 100 * time));
        }
        return sound;
    }
}
