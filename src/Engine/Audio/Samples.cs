namespace Engine;

using NVorbis;

/// <summary>
/// A sound as a list of short pieces, decoded from front to back. The mixer reads them without waiting for anyone;
/// a piece that isn't there yet is null.
/// </summary>
sealed class Samples
{
    public const int PieceBits = 15;
    const int PieceLength = 1 << PieceBits;

    /// <summary>Sounds up to so many seconds are decoded whole at once and stay so.</summary>
    const int Short = 10;

    /// <summary>
    /// While a longer sound plays, it keeps so many pieces from its beginning, where a loop goes on, and as many of those decoded last.
    /// They must last for longer than is decoded ahead.
    /// </summary>
    const int PiecesKept = 8;

    readonly byte[] file;
    readonly int channels;
    readonly short[]?[] pieces;
    readonly Lock decoding = new();
    VorbisReader? reader;
    int decoded;
    volatile bool working;

    Samples(byte[] file)
    {
        this.file = file;
        reader = Open();
        Rate = reader.SampleRate;
        Length = (int)reader.TotalSamples;
        if (Length <= 0) throw new InvalidDataException("There is no sound in it.");

        channels = reader.Channels;
        pieces = new short[]?[(Length + PieceLength - 1) >> PieceBits];
    }

    public int Rate { get; }
    public int Length { get; }

    /// <summary>Stays decoded when nothing plays it any more.</summary>
    public bool Keeps => Length <= Short * Rate;

    /// <summary>Null when the file is no sound that we know.</summary>
    public static Samples? Open(byte[] file)
    {
        try
        {
            return new(file);
        }
        catch (Exception failure) when (failure is ArgumentException or InvalidOperationException or InvalidDataException or IOException)
        {
            return null;
        }
    }

    /// <summary>The same sound, decoded by itself.</summary>
    public Samples Copy() => new(file);

    public bool IsSameAs(Samples other) => file == other.file;

    /// <summary>Left and right from -32768 to 32767, nothing outside the sound and where it isn't decoded.</summary>
    public Vector2 this[int frame]
    {
        get
        {
            if ((uint)frame >= (uint)Length) return default;

            var piece = Volatile.Read(ref pieces[frame >> PieceBits]);
            if (piece == null) return default;

            var at = (frame & (PieceLength - 1)) * 2;
            return new(piece[at], piece[at + 1]);
        }
    }

    public bool Has(int frame) => frame >= Length || Volatile.Read(ref pieces[frame >> PieceBits]) != null;

    /// <summary>Decodes what is missing of so many frames on a worker, unless one is at it already.</summary>
    public void DecodeLater(int frame, int count)
    {
        if (working || Missing(frame, count) is null) return;

        working = true;
        Task.Run(() =>
        {
            try
            {
                while (Missing(frame, count) is { } next) Decode(next);
            }
            finally
            {
                working = false;
            }
        });
    }

    public void Decode(int frame)
    {
        lock (decoding)
        {
            if (Has(frame)) return;

            if (frame >> PieceBits < decoded) Rewind(PiecesKept);
            reader ??= Open();
            for (; !Has(frame); decoded++)
            {
                // The new piece takes over the memory of one that isn't kept any longer.
                var old = Keeps || decoded < 2 * PiecesKept ? null : Interlocked.Exchange(ref pieces[decoded - PiecesKept], null);
                Volatile.Write(ref pieces[decoded], ReadPiece(reader, Math.Min(PieceLength, Length - (decoded << PieceBits)), old));
            }
            if (decoded == pieces.Length) Close();
        }
    }

    /// <summary>Frees the samples; the sound can be decoded again.</summary>
    public void Free()
    {
        lock (decoding) Rewind(piecesKept: 0);
    }

    /// <summary>The first of so many frames that isn't decoded. Those kept from the beginning may end before others that are.</summary>
    int? Missing(int frame, int count)
    {
        var last = Math.Min(frame + count, Length - 1);
        while (frame < last && Has(frame)) frame = Math.Min(frame + PieceLength, last);
        return Has(frame) ? null : frame;
    }

    void Rewind(int piecesKept)
    {
        Close();
        decoded = 0;
        Array.Clear(pieces, piecesKept, pieces.Length - piecesKept);
    }

    VorbisReader Open() => new(new MemoryStream(file, writable: false)) { ClipSamples = true };

    void Close()
    {
        reader?.Dispose();
        reader = null;
    }

    short[] ReadPiece(VorbisReader from, int frames, short[]? old)
    {
        var piece = old ?? new short[frames * 2];
        Array.Clear(piece);
        var values = new float[Math.Min(frames, 4096) * channels];
        try
        {
            for (int at = 0, read = 1; at < frames && read > 0; at += read)
            {
                read = from.ReadSamples(values, 0, Math.Min(values.Length, (frames - at) * channels)) / channels;
                for (var i = 0; i < read; i++)
                {
                    piece[(at + i) * 2] = ToShort(values[i * channels]);
                    piece[(at + i) * 2 + 1] = ToShort(values[i * channels + (channels > 1 ? 1 : 0)]);
                }
            }
        }
        catch (Exception failure) when (failure is InvalidOperationException or InvalidDataException or IndexOutOfRangeException)
        {
            Log.Error($"A sound is damaged and goes on in silence: {failure.Message}");
        }
        return piece;
    }

    static short ToShort(float value) => (short)MathF.Round(Math.Clamp(value * 32768, -32768, 32767));
}
