namespace PawBrawl.Engine.Sound.Synthesis;

/// <summary>
/// Turns recipes into samples: source, then filters, drive and level curve, added up layer by layer; parts nest.
/// The same recipe and take always give the same samples. Several may be rendered side by side.
/// </summary>
static class RecipeRenderer
{
    /// <summary>Curves are read once in so many samples.</summary>
    public const int Step = 32;

    const double c_MiddleC = 261.626;

    /// <summary>What a layer is played with.</summary>
    /// <param name="Note">Hz that "1x" stands for.</param>
    /// <param name="Transpose">Factor on all frequencies.</param>
    /// <param name="Held">Seconds until a held note is let go.</param>
    /// <param name="Loop">Samples of a seamless loop, or 0.</param>
    readonly record struct Playing(double Note, double Transpose, double Stretch, double Held, int Loop);

    /// <param name="take">Which of the event's recordings, from 0.</param>
    public static float[] Render(SoundRecipe recipe, int take = 0)
    {
        var random = new SoundRandom(Seed(recipe) + take * 7919);
        var loop = (int)(recipe.Loop * SoundFormat.SampleRate);
        var playing = new Playing(c_MiddleC, 1, 1, loop > 0 ? recipe.Loop : .3, loop);
        var samples = new float[loop > 0 ? loop : (int)(Length(recipe) * SoundFormat.SampleRate) + 64];
        foreach (var layer in recipe.Layers.Where(layer => layer.Take == 0 || layer.Take == take + 1)) Play(layer, samples, playing, 0, 1, ref random);

        ClipFinish.RemoveOffset(samples, loop > 0);
        if (loop == 0) samples = ClipFinish.Trim(samples, .004, -60);
        if (recipe.Family.Press > 0) ClipFinish.Press(samples, recipe.Family.Press);
        ClipFinish.Level(samples, recipe.Loudness);
        return samples;
    }

    /// <summary>One note of an instrument, held for some seconds.</summary>
    public static float[] RenderNote(List<SoundLayer> instrument, double number, double held, int seed)
    {
        var random = new SoundRandom(seed);
        var playing = new Playing(Notes.Hertz(number), 1, 1, held, 0);
        var samples = new float[(int)(instrument.Max(layer => Length(layer, playing)) * SoundFormat.SampleRate) + 64];
        foreach (var layer in instrument) Play(layer, samples, playing, 0, 1, ref random);
        return ClipFinish.Trim(samples, 0, -66);
    }

    /// <summary>Seconds that a recipe lasts at most.</summary>
    public static double Length(SoundRecipe recipe) =>
        recipe.Loop > 0 ? recipe.Loop : recipe.Layers.Max(layer => Length(layer, new(c_MiddleC, 1, 1, .3, 0)));

    static int Seed(SoundRecipe recipe)
    {
        var seed = 17;
        foreach (var letter in recipe.Variant == "" ? recipe.Event : $"{recipe.Event}@{recipe.Variant}") seed = seed * 31 + letter;
        return seed;
    }

    static double Length(SoundLayer layer, Playing playing)
    {
        var repeats = layer.Scattered ? layer.RepeatTime : (layer.Repeats - 1) * layer.RepeatTime;
        var notes = Math.Max(0, layer.Played.Length - 1) * layer.NoteStep;
        return (layer.Start + repeats + notes) * playing.Stretch + LengthOnce(layer, playing);
    }

    static double LengthOnce(SoundLayer layer, Playing playing)
    {
        var inside = playing.Stretch * layer.Stretch;
        if (layer.Source == ESource.Voice && layer.Decay == null) return new Utterance(layer.Words, inside).Length + .06 + layer.Release;
        if (layer.Source == ESource.Part && layer.Decay == null && !layer.IsHeld)
            return layer.Part.Max(part => Length(part, playing with { Transpose = 1, Stretch = inside }));
        if (layer.IsHeld) return playing.Held + layer.Release;
        return (layer.Attack + layer.Hold + (layer.Decay ?? (layer.RingsOut ? layer.Ring : .2))) * playing.Stretch;
    }

    static void Play(SoundLayer layer, Span<float> into, Playing playing, int at, float gain, ref SoundRandom random)
    {
        gain *= Decibels.ToGain(layer.Gain);
        var transpose = playing.Transpose * Notes.Ratio(layer.HalfTones);
        for (var repeat = 0; repeat < layer.Repeats; repeat++)
        {
            for (var note = 0; note < Math.Max(1, layer.Played.Length); note++)
            {
                var time = layer.Start + note * layer.NoteStep
                    + layer.RepeatTime * (layer.Scattered ? Math.Pow((repeat + random.Unit()) / layer.Repeats, 1.3) : repeat);
                var detune = layer.RandomHalfTones > 0 ? Notes.Ratio(random.Spread(layer.RandomHalfTones)) : 1;
                var louder = layer.RandomGain > 0 ? Decibels.ToGain(random.Spread(layer.RandomGain)) : 1;
                var played = layer.Played.Length > 0 ? layer.Played[note] : playing.Note;
                PlayOnce(layer, into, playing with { Note = played, Transpose = transpose * detune },
                    at + (int)(time * playing.Stretch * SoundFormat.SampleRate), gain * louder, ref random);
            }
        }
    }

    static void PlayOnce(SoundLayer layer, Span<float> into, Playing playing, int at, float gain, ref SoundRandom random)
    {
        var inside = playing with { Stretch = playing.Stretch * layer.Stretch };
        if (layer.Source == ESource.Part && !layer.IsShaped)
        {
            foreach (var part in layer.Part) Play(part, into, inside, at, gain, ref random);
            return;
        }

        // a held layer is made longer than its loop, and the rest is blended into the beginning, so that no seam is heard
        var fold = playing.Loop > 0 && layer.IsHeld ? Math.Min(playing.Loop / 2, SoundFormat.SampleRate / 2) : 0;
        var held = fold > 0 ? (playing.Loop + fold) / (double)SoundFormat.SampleRate : playing.Held;
        var length = (int)((fold > 0 ? held : LengthOnce(layer, playing)) * SoundFormat.SampleRate) + 1;
        if (playing.Loop == 0) length = Math.Min(length, into.Length - at);
        if (length <= 0) return;

        using var buffer = ScratchBuffer.Take(length);
        var samples = buffer.Samples;
        MakeSource(layer, samples, playing, inside, ref random);

        var heard = (float)((layer.Frequency ?? Sweep.PlayedNote).At(0, (float)playing.Note) * playing.Transpose);
        Filter(layer, samples, layer.HighPass, EFilter.HighPass, playing, heard);
        Filter(layer, samples, layer.BandPass, EFilter.BandPass, playing, heard);
        Filter(layer, samples, layer.LowPass, EFilter.LowPass, playing, heard);
        if (layer.IsNoise) Even(samples, layer.Source == ESource.Grain ? .1 : .3);
        if (layer.Drive > 0) Overdrive(samples, layer.Drive);
        new LevelCurve(layer, playing.Stretch, held, fold > 0, InLoop(layer.TremoloHertz, playing.Loop)).Apply(samples);

        if (playing.Loop == 0) Add(samples, into[at..], gain);
        else if (fold == 0) AddRound(samples, into, at, gain);
        else AddFolded(layer, samples, into, at, fold, gain);
    }

    static void MakeSource(SoundLayer layer, Span<float> samples, Playing playing, Playing inside, ref SoundRandom random)
    {
        var frequency = layer.Frequency ?? Sweep.PlayedNote;
        var note = (float)playing.Note;
        switch (layer.Source)
        {
            case ESource.Part:
                foreach (var part in layer.Part) Play(part, samples, inside with { Loop = 0 }, 0, 1, ref random);
                break;
            case ESource.Voice:
                var pitch = layer.Played.Length > 0 ? note : layer.Throat!.Pitch;
                new VoiceSynth(layer.Throat!, new Utterance(layer.Words, inside.Stretch), inside.Stretch)
                    .Speak(samples, frequency, pitch, playing.Transpose, playing.Stretch, layer.VibratoHertz, layer.VibratoCents, ref random);
                break;
            case ESource.Pluck:
                PluckedString.Pluck(samples, frequency.At(0, note) * playing.Transpose, layer.Ring * playing.Stretch, layer.Brightness, ref random);
                break;
            case ESource.Struck:
                var moved = playing.Transpose == 1 ? frequency : frequency.ForNote(note, playing.Transpose);
                StruckBody.Strike(samples, layer.Name, moved, note, playing.Stretch, layer.Ring, layer.Brightness, ref random);
                break;
            case ESource.Noise or ESource.Pink or ESource.Grain:
                MakeNoise(layer, samples, playing, ref random);
                break;
            default:
                MakeWaves(layer, samples, frequency, playing, ref random);
                break;
        }
    }

    static void MakeNoise(SoundLayer layer, Span<float> samples, Playing playing, ref SoundRandom random)
    {
        if (layer.Source == ESource.Noise)
        {
            for (var i = 0; i < samples.Length; i++) samples[i] = random.Noise() * .7f;
            return;
        }
        if (layer.Source == ESource.Pink)
        {
            float slow = 0, middle = 0, quick = 0;
            for (var i = 0; i < samples.Length; i++)
            {
                var white = random.Noise();
                slow = .99765f * slow + white * .0990460f;
                middle = .963f * middle + white * .2965164f;
                quick = .57f * quick + white * 1.0526913f;
                samples[i] = (slow + middle + quick + white * .1848f) * .28f;
            }
            return;
        }

        var chance = 0f;
        for (var i = 0; i < samples.Length; i++)
        {
            if (i % Step == 0) chance = (layer.GrainRate?.At(i / (double)SoundFormat.SampleRate, (float)playing.Note, playing.Stretch) ?? 400) / SoundFormat.SampleRate;
            if (random.Unit() < chance) samples[i] = random.Noise() * 2.2f;
        }
    }

    static void MakeWaves(SoundLayer layer, Span<float> samples, Sweep frequency, Playing playing, ref SoundRandom random)
    {
        var note = (float)playing.Note;
        var loop = layer.IsHeld ? playing.Loop : 0;
        var vibrato = InLoop(layer.VibratoHertz, playing.Loop);
        for (var i = 0; i < layer.Unison; i++)
        {
            var detune = layer.Unison == 1 ? 1 : Notes.Ratio(layer.UnisonCents / 100 * (2.0 * i / (layer.Unison - 1) - 1));
            var factor = playing.Transpose * detune;
            var phase = layer.Unison == 1 ? 0 : random.Unit();
            var gain = 1 / MathF.Sqrt(layer.Unison);
            if (layer.Source == ESource.Sine && frequency.IsFlat && vibrato == 0)
            {
                Oscillator.Steady(samples, InLoop(frequency.At(0, note) * factor, loop), phase, gain);
                continue;
            }

            double Hertz(double time)
            {
                var hertz = frequency.IsFlat ? InLoop(frequency.At(0, note) * factor, loop) : frequency.At(time, note, playing.Stretch) * factor;
                if (vibrato == 0) return hertz;
                var growing = vibrato < 8 && loop == 0 ? Math.Min(1, time * 4) : 1;
                return hertz * Notes.Ratio(Math.Sin(2 * Math.PI * vibrato * time) * layer.VibratoCents / 100 * growing);
            }
            Oscillator.Run(samples, layer.Source, Hertz, frequency.IsFlat && vibrato == 0, phase, layer.PulseWidth, gain);
        }
    }

    /// <summary>The nearest frequency that goes round a loop in whole turns.</summary>
    static double InLoop(double hertz, int loop) =>
        loop > 0 && hertz > 0 ? Math.Max(1, Math.Round(hertz * loop / SoundFormat.SampleRate)) * SoundFormat.SampleRate / loop : hertz;

    static void Filter(SoundLayer layer, Span<float> samples, Sweep? course, EFilter kind, Playing playing, float heard)
    {
        if (course == null) return;

        var filter = new SweptFilter();
        var resonance = (float)(kind == EFilter.BandPass ? Math.Max(layer.Resonance, .5) : layer.Resonance);
        var factor = course.FollowsNote ? 1 : (float)playing.Transpose;
        for (var i = 0; i < samples.Length; i++)
        {
            if (i == 0 || !course.IsFlat && i % Step == 0)
                filter.Tune(course.At(i / (double)SoundFormat.SampleRate, heard, playing.Stretch) * factor, resonance);
            samples[i] = filter.Run(samples[i], kind);
        }
    }

    /// <summary>However narrow its filter, noise comes out at one level, so that a gain means the same everywhere.</summary>
    static void Even(Span<float> samples, double level)
    {
        var energy = 0.0;
        foreach (var sample in samples) energy += sample * sample;
        var gain = (float)(level / Math.Sqrt(energy / samples.Length + 1e-9));
        foreach (ref var sample in samples) sample *= gain;
    }

    static void Overdrive(Span<float> samples, double drive)
    {
        var gain = (float)(1 + drive * 6);
        var back = 1 / MathF.Tanh(gain);
        foreach (ref var sample in samples) sample = MathF.Tanh(sample * gain) * back;
    }

    static void Add(Span<float> samples, Span<float> into, float gain)
    {
        for (var i = 0; i < samples.Length; i++) into[i] += samples[i] * gain;
    }

    static void AddRound(Span<float> samples, Span<float> loop, int at, float gain)
    {
        for (var i = 0; i < samples.Length; i++) loop[(at + i) % loop.Length] += samples[i] * gain;
    }

    static void AddFolded(SoundLayer layer, Span<float> samples, Span<float> loop, int at, int fold, float gain)
    {
        var isTone = !layer.IsNoise && layer.Source != ESource.Part;      // a tone meets itself in step, noise does not
        for (var i = 0; i < loop.Length; i++)
        {
            var sample = samples[i];
            if (i < fold)
            {
                var share = i / (float)fold;
                sample = isTone
                    ? sample * share + samples[loop.Length + i] * (1 - share)
                    : sample * MathF.Sqrt(share) + samples[loop.Length + i] * MathF.Sqrt(1 - share);
            }
            loop[(at + i) % loop.Length] += sample * gain;
        }
    }
}
