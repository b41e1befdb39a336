using NVorbis;
using OggVorbisEncoder;

namespace Engine.Tests.Audio;

/// <summary>Makes sound files to play.</summary>
static class Ogg
{
    public static byte[] Write(float[] sound, int rate = 48000)
    {
        const int swallowed = 1024, piece = 4096;
        var info = VorbisInfo.InitVariableBitRate(1, rate, 0.5f);
        var stream = new OggStream(1);
        var file = new MemoryStream();
        stream.PacketIn(HeaderPacketBuilder.BuildInfoPacket(info));
        stream.PacketIn(HeaderPacketBuilder.BuildCommentsPacket(new Comments()));
        stream.PacketIn(HeaderPacketBuilder.BuildBooksPacket(info));
        Flush(true);

        var state = ProcessingState.Create(info);
        state.WriteData([new float[swallowed]], swallowed);
        for (var start = 0; start < sound.Length; start += piece)
        {
            state.WriteData([sound], Math.Min(piece, sound.Length - start), start);
            Encode();
        }
        state.WriteEndOfStream();
        Encode();
        Flush(true);
        return file.ToArray();

        void Encode()
        {
            while (state.PacketOut(out var packet))
            {
                stream.PacketIn(packet);
                Flush(false);
            }
        }

        void Flush(bool all)
        {
            while (stream.PageOut(out var page, all))
            {
                file.Write(page.Header);
                file.Write(page.Body);
            }
        }
    }

    public static float[] Read(byte[] file)
    {
        using var reader = new VorbisReader(new MemoryStream(file));
        var sound = new float[reader.TotalSamples];
        for (int count = 0, read = 1; count < sound.Length && read > 0; count += read) read = reader.ReadSamples(sound, count, sound.Length - count);
        return sound;
    }

    /// <summary>A tone that rises, so that every place in it sounds different.</summary>
    public static float[] Rising(double seconds, int rate = 48000, float loudness = 0.5f)
    {
        var sound = new float[(int)(seconds * rate)];
        for (var i = 0; i < sound.Length; i++)
        {
            var time = (double)i / rate;
            sound[i] = loudness * (float)Math.Sin(2 * Math.PI * time * (200 + 100 * time));
        }
        return sound;
    }
}
