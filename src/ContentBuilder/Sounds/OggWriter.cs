namespace ContentBuilder.Sounds;

using OggVorbisEncoder;

static class OggWriter
{
    /// <summary>The encoder never gives back its first samples, so silence goes ahead of the sound.</summary>
    const int Swallowed = 1024;

    const int Piece = 4096;

    public static byte[] Write(Mix mix, float quality = 0.3f)
    {
        var info = VorbisInfo.InitVariableBitRate(2, Mix.Rate, quality);
        var stream = new OggStream(1);
        var file = new MemoryStream();
        stream.PacketIn(HeaderPacketBuilder.BuildInfoPacket(info));
        stream.PacketIn(HeaderPacketBuilder.BuildCommentsPacket(new Comments()));
        stream.PacketIn(HeaderPacketBuilder.BuildBooksPacket(info));
        Flush(true);

        var state = ProcessingState.Create(info);
        state.WriteData([new float[Swallowed], new float[Swallowed]], Swallowed);
        float[][] piece = [new float[Piece], new float[Piece]];
        for (var start = 0; start < mix.Length; start += Piece)
        {
            var count = Math.Min(Piece, mix.Length - start);
            mix.Left.Slice(start, count).CopyTo(piece[0]);
            mix.Right.Slice(start, count).CopyTo(piece[1]);
            state.WriteData(piece, count);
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
}
