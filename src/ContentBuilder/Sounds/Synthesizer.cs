/*
 * Renders notes as sums of layers and adds them to the mix given at construction. Play varies the
 * tone a little for each layer and calls PlayLayer for each copy, which fills a buffer from the
 * layer's source (noise, a plucked string, or an oscillator that reads phases), filters it, shapes
 * its loudness and mixes it in. The buffers are kept between calls with their old contents, so a
 * source must write or clear its whole span, and one instance can't play on two threads at once.
 */
namespace ContentBuilder.Sounds;

using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

/// <summary>Plays the notes of recipes into a mix.</summary>
sealed class Synthesizer(Mix mix)
{
    const int Harmonics = 40, Highest = 12000, ControlStep = 32, TableBits = 11, TableLength = 1 << TableBits;
    const double Turn = 4294967296;
    const double Silence = 75;
    /// <summary>
    /// One entry more than a cycle, so that Look can read the neighbour of the last place without
    /// wrapping.
    /// </summary>
    static readonly float[] SineTable =
        [.. Enumerable.Range(0, TableLength + 1).Select(i => (float)Math.Sin(2 * Math.PI * i / TableLength))];

    float[] samples = [];

    /// <summary>The phase of each sample; one cycle is the integer's whole range.</summary>
    uint[] phases = [];

    public void Play(Recipe recipe, Tone tone, Dice dice)
    {
        foreach (var layer in recipe.Layers)
        {
            // A positive Touch makes soft notes softer still: at -10 dB and a Touch of 0.5 the
            // layer plays at -15 dB, before the random part. Brightness comes from the unvaried
            // level and halves for every 10 dB down.
            var level = tone.Decibels + 0.7 * dice.Spread() + layer.Touch * Math.Min(0, tone.Decibels);
            var varied = tone with { Note = tone.Note + 0.015 * dice.Spread(), Decibels = level };
            var brightness = Math.Pow(2, tone.Decibels / 10);
            // The copies spread evenly from -1 to 1, so three get -1, 0 and 1; a single copy stays
            // at 0. This side sets both detuning and panning.
            for (var copy = 0; copy < layer.Copies; copy++)
                PlayLayer(layer, varied, brightness, layer.Copies > 1 ? 2.0 * copy / (layer.Copies - 1) - 1 : 0, ref dice);
        }
    }

    void PlayLayer(Layer layer, in Tone tone, double brightness, double side, ref Dice dice)
    {
        var note = Pitch.Frequency(tone.Note + side * layer.CopyCents / 200);
        // Higher notes ring shorter: at 1760 Hz half as long as at 440 Hz. Without a Ring the
        // result stays null, which means that the tone is held.
        var ring = layer.Ring * (layer.InHertz || layer.Source == LayerSource.Noise ? 1 : Math.Sqrt(440 / note));
        // Ring is the time of a fall by 60 dB, but the tail is kept down to 75 dB, so a ring of 2
        // s takes 2.5 s.
        var ringEnd = (ring ?? double.PositiveInfinity) * Silence / 60;
        // A layer without Ring gets a finite end here, so at least one of the two ends is finite
        // and the count below can be computed.
        var heldEnd = ring == null || layer.Release != null ? tone.Length + (layer.Release ?? 0.06) : double.PositiveInfinity;
        var count = (int)(Math.Min(ringEnd, heldEnd) * Mix.Rate) + 1;
        if (samples.Length < count)
        {
            samples = new float[count * 3 / 2];
            phases = new uint[count * 3 / 2];
        }
        var sound = samples.AsSpan(0, count);

        if (layer.Source == LayerSource.Noise)
        {
            foreach (ref var sample in sound)
                sample = (float)(1.7320508 * dice.Spread());
        }
        else if (layer.Source == LayerSource.String)
        {
            var place = layer.Shape * (1 + 0.1 * dice.Spread());
            Pluck(sound, layer, note, place, layer.Brightness * brightness, ring ?? 1e6, tone.Length);
        }
        else
        {
            var phase = phases.AsSpan(0, count);
            // Held tones start anywhere in the cycle, ringing ones at phase 0.
            Advance(phase, layer, note, tone.Length, ring == null ? (uint)dice.Next() : 0);
            switch (layer.Source)
            {
                case LayerSource.Sine: Look(SineTable, phase, sound); break;
                case LayerSource.Wave: Look(WaveTable(layer, note, ref dice), phase, sound); break;
                default: Modulate(phase, sound, layer, ring); break;
            }
        }
        foreach (var filter in layer.Filters)
            filter.Apply(sound, tone.Length);
        // Pluck has already let each harmonic of a string decay, so passing the ring here would
        // damp it twice.
        Shape(sound, layer, tone.Length, tone.Decibels, layer.Source == LayerSource.String ? null : ring);

        // Held copies start at random phases, so their powers add up rather than their peaks: four
        // copies get a half each, where ringing ones get a quarter.
        var share = ring == null ? 1 / Math.Sqrt(layer.Copies) : 1.0 / layer.Copies;
        var start = (int)Math.Round((tone.Start + layer.After) * Mix.Rate);
        mix.Add(start, sound, share * Gain(tone.PartLevel), tone.Pan + 50 * side);
    }

    static double Gain(double decibels) => Math.Pow(10, decibels / 20);

    static double Hertz(Layer layer, double note, double time, double length)
    {
        var pitch = layer.Pitch.At(time, length) * (layer.InHertz ? 1 : note);
        if (layer.VibratoCents == 0 || time <= layer.VibratoFrom)
            return pitch;
        // The vibrato grows to its full depth over 0.3 s, in octaves: 50 cents are only 25 after
        // 0.15 s.
        var depth = Math.Min(1, (time - layer.VibratoFrom) / 0.3) * layer.VibratoCents / 1200;
        return pitch * Math.Pow(2, depth * Math.Sin(2 * Math.PI * layer.VibratoSpeed * (time - layer.VibratoFrom)));
    }

    static void Advance(Span<uint> phases, Layer layer, double note, double length, uint phase)
    {
        var moves = layer.Pitch.Moves || layer.VibratoCents != 0;
        var step = 0u;
        for (var i = 0; i < phases.Length; i++)
        {
            // A still pitch needs its step only once; a moving one is followed every 32 samples.
            // The phase wraps by integer overflow, which is exactly one cycle: a quarter of the
            // sample rate gives a step of 2^30, back at the start after four samples.
            if (i == 0 || moves && i % ControlStep == 0)
                step = (uint)(Hertz(layer, note, (double)i / Mix.Rate, length) / Mix.Rate * Turn);
            phases[i] = phase;
            phase += step;
        }
    }

    static void Look(float[] table, ReadOnlySpan<uint> phases, Span<float> sound)
    {
        for (var i = 0; i < sound.Length; i++)
            sound[i] = Look(table, phases[i]);
    }

    static float Look(float[] table, uint phase)
    {
        const int rest = 32 - TableBits;
        // The top 11 bits choose the entry and the other 21 the way to the next one. Phase 2^30, a
        // quarter turn, gives entry 512 of 2048, where the sine is 1.
        var index = (int)(phase >> rest);
        return table[index] + (table[index + 1] - table[index]) * ((int)(phase & ((1 << rest) - 1)) * (1f / (1 << rest)));
    }

    static void Modulate(ReadOnlySpan<uint> phases, Span<float> sound, Layer layer, double? ring)
    {
        var depth = layer.Brightness / (2 * Math.PI) * Turn;
        var decay = ring is { } time ? Decay(time) : 1;
        var (other, last) = (0u, phases[0]);
        for (var i = 0; i < sound.Length; i++, depth *= decay)
        {
            // The modulator adds up scaled steps of the carrier, because scaling the wrapped phase
            // itself would jump at each wrap unless Shape is whole. The unsigned difference stays
            // right across a wrap, and the cast through long keeps the low 32 bits of large or
            // negative values.
            other += (uint)(long)(layer.Shape * (phases[i] - last));
            last = phases[i];
            sound[i] = Look(SineTable, phases[i] + (uint)(long)(depth * Look(SineTable, other)));
        }
    }

    /// <summary>A plucked string: every harmonic decays at its own rate, the high ones first.</summary>
    static void Pluck(Span<float> sound, Layer layer, double note, double place, double brightness, double ring, double length)
    {
        sound.Clear();
        var moves = layer.Pitch.Moves || layer.VibratoCents != 0;
        var first = Hertz(layer, note, 0, length);
        for (var n = 1; n * first <= Highest; n++)
        {
            var hertz = n * first;
            // The place of plucking silences harmonics with a node there: at 0.5, the even ones
            // vanish. A harmonic at the brightness frequency is halved again by the last factor.
            var amplitude = Math.Sin(Math.PI * n * place) / n / (1 + hertz / brightness * (hertz / brightness));
            var time = ring / (1 + hertz / 900);
            // A harmonic that starts at -20 dB has only 55 dB left to fall, so it is computed for
            // 55/60 of its time. One that is too weak from the start gets a count of 0.
            var audible = time * (Silence + 20 * Math.Log10(Math.Abs(amplitude) + 1e-9)) / 60 * Mix.Rate;
            var count = (int)Math.Clamp(audible, 0, sound.Length);
            // Each block starts from a phase and turn computed in double precision, which follows
            // a moving pitch and stops the rounding errors of Ring from piling up. Both sizes are
            // multiples of eight, so only the last slice can have a remainder.
            var (decay, phase, block) = (Decay(time), 0.0, moves ? 256 : 16384);
            for (var i = 0; i < count; i += block)
            {
                var turn = 2 * Math.PI * n * Hertz(layer, note, (double)i / Mix.Rate, length) / Mix.Rate;
                Ring(sound.Slice(i, Math.Min(block, count - i)), amplitude, phase, turn, decay);
                phase = (phase + turn * block) % (2 * Math.PI);
                amplitude *= Math.Pow(decay, block);
            }
        }
    }

    /// <summary>Adds a decaying sine, eight samples at a time.</summary>
    static void Ring(Span<float> sound, double amplitude, double phase, double turn, double decay)
    {
        Span<float> sines = stackalloc float[8], cosines = stackalloc float[8];
        for (var i = 0; i < 8; i++, amplitude *= decay, phase += turn)
        {
            sines[i] = (float)(amplitude * Math.Sin(phase));
            cosines[i] = (float)(amplitude * Math.Cos(phase));
        }
        var (sine, cosine) = (Vector256.Create<float>(sines), Vector256.Create<float>(cosines));
        // Multiplying by this pair turns all eight samples onward by eight steps and damps them by
        // as much, without calling a sine again.
        var turnSine = Vector256.Create((float)(Math.Pow(decay, 8) * Math.Sin(8 * turn)));
        var turnCosine = Vector256.Create((float)(Math.Pow(decay, 8) * Math.Cos(8 * turn)));
        foreach (ref var eight in MemoryMarshal.Cast<float, Vector256<float>>(sound))
        {
            eight += sine;
            (sine, cosine) = (sine * turnCosine + cosine * turnSine, cosine * turnCosine - sine * turnSine);
        }
        // The vectors have already moved on to the next eight samples, so the remainder takes its
        // values from their front.
        for (var i = sound.Length & ~7; i < sound.Length; i++)
            sound[i] += sine[i & 7];
    }

    static float[] WaveTable(Layer layer, double note, ref Dice dice)
    {
        var first = Hertz(layer, note, 0, 1);
        var table = new float[TableLength + 1];
        for (var n = 1; n <= Harmonics && n * first <= Highest; n++)
        {
            var (amplitude, start) = ((float)Math.Pow(n, -layer.Shape), (int)(dice.Next() % TableLength));
            // The mask wraps the place, so the extra last entry equals the first and the cycle
            // closes without a step.
            for (var i = 0; i < table.Length; i++)
                table[i] += amplitude * SineTable[(start + i * n) & (TableLength - 1)];
        }
        return table;
    }

    /// <summary>What is left after one sample when a sound falls by 60 dB in some seconds.</summary>
    static double Decay(double seconds) => Math.Pow(10, -3 / (seconds * Mix.Rate));

    static void Shape(Span<float> sound, Layer layer, double length, double decibels, double? ring)
    {
        var (gain, level) = ((float)Level(0), Level(0));
        var (decay, ringing) = (ring is { } time ? Math.Pow(Decay(time), ControlStep) : 1, 1.0);
        for (var start = 0; start < sound.Length; start += ControlStep)
        {
            // Within a few samples a straight line is as good as the curve itself.
            var piece = sound.Slice(start, Math.Min(ControlStep, sound.Length - start));
            // The level is taken at the end of the piece, and the next piece begins with that
            // gain, so the loudness has no steps.
            if (layer.Level.Moves)
                level = Level(start + ControlStep);
            var next = (float)(level * (ringing *= decay));
            var step = (next - gain) / ControlStep;
            for (var i = 0; i < piece.Length; i++)
                piece[i] *= gain + i * step;
            gain = next;
        }
        var attack = Math.Min(sound.Length, (int)(layer.Attack * Mix.Rate));
        for (var i = 0; i < attack; i++)
            sound[i] *= (float)(0.5 - 0.5 * Math.Cos(Math.PI * i / attack));
        // This asks the layer and not the parameter, which is null for strings even when they
        // ring.
        if (layer.Ring != null && layer.Release == null)
            return;
        // The fade starts at the note's end and is squared, so a quarter of the amplitude is left
        // halfway. At least one sample of fade avoids dividing by zero when Release is 0.
        var (end, fade) = ((int)(length * Mix.Rate), Math.Max(1, (layer.Release ?? 0.06) * Mix.Rate));
        for (var i = end; i < sound.Length; i++)
        {
            var left = (float)Math.Max(0, 1 - (i - end) / fade);
            sound[i] *= left * left;
        }

        double Level(int sample) => Gain(layer.Level.At((double)sample / Mix.Rate, length) + decibels);
    }
}
