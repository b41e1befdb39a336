/*
 * Encodes float channels to an Ogg Vorbis file in memory. Three header packets go first, then
 * silence and the sound in pieces, then the end mark; after each piece Encode moves finished
 * packets into the Ogg stream and Flush writes its pages to the file.
 */
namespace ContentBuilder.Sounds;

using OggVorbisEncoder;

static class OggWriter
{
    /// <summary>The encoder never gives back its first samples, so silence goes ahead of the sound.</summary>
    const int Swallowed = 1024;

    const int Piece = 4096;

    public static byte[] Write(Mix mix, float quality = 0.3f) => Write([mix.Left.ToArray(), mix.Right.ToArray()], Mix.Rate, quality);

    /// <summary>
    /// All channels must be as long as the first, which sets the loop.
    /// </summary>
    public static byte[] Write(float[][] channels, int rate, float quality)
    {
        var info = VorbisInfo.InitVariableBitRate(channels.Length, rate, quality);
        var stream = new OggStream(1);
        var file = new MemoryStream();
        stream.PacketIn(HeaderPacketBuilder.BuildInfoPacket(info));
        stream.PacketIn(HeaderPacketBuilder.BuildCommentsPacket(new Comments()));
        stream.PacketIn(HeaderPacketBuilder.BuildBooksPacket(info));
        // Forces the headers out, so that the audio begins on a page of its own, as Vorbis in Ogg
        // demands.
        Flush(true);

        var state = ProcessingState.Create(info);
        state.WriteData([.. channels.Select(_ => new float[Swallowed])], Swallowed);
        for (var start = 0; start < channels[0].Length; start += Piece)
        {
            state.WriteData(channels, Math.Min(Piece, channels[0].Length - start), start);
            Encode();
        }
        // Lets the encoder release what it still holds, so packets are drained once more.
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
}
