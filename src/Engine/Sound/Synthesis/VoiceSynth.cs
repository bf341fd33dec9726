namespace PawBrawl.Engine.Sound.Synthesis;

/// <summary>
/// Speech: a buzz and breath run through nine resonances, the lowest three of which move from sound to sound.
/// </summary>
sealed class VoiceSynth(Throat throat, Utterance utterance, double stretch)
{
    const int c_Resonances = 9;

    /// <summary>The cords stop opening and snap shut at these shares of each round.</summary>
    const double c_Open = .42, c_Shut = .62;

    static readonly float s_Edge = SweptFilter.OnePole(5600);

    readonly float[] m_Input = new float[c_Resonances], m_Last = new float[c_Resonances], m_Before = new float[c_Resonances];
    readonly float[] m_FromLast = new float[c_Resonances], m_FromBefore = new float[c_Resonances];
    readonly float[] m_Nearing = [.. utterance.Targets[0].Resonances], m_Now = [.. utterance.Targets[0].Resonances];
    readonly float m_Glide = 1 - MathF.Exp(-RecipeRenderer.Step / (.011f * SoundFormat.SampleRate) / (float)Math.Clamp(stretch, .6, 1.5));

    /// <param name="pitch">Of the voice over time; "1x" is <paramref name="note"/>.</param>
    public void Speak(Span<float> into, Sweep pitch, float note, double transpose, double pitchStretch, double vibratoHertz, double vibratoCents, ref SoundRandom random)
    {
        var targets = utterance.Targets;
        var closing = Math.Min(.14, utterance.Length * .4);
        var closes = utterance.Length - closing;
        var soon = 1f / (.004f * SoundFormat.SampleRate);
        var hissFilter = new SweptFilter();
        int at = 0, tuned = -1;
        double phase = 0, speed = 0, growl = 0, jitter = 0;
        float voiced = 0, air = 0, hiss = 0, level = 1, shimmer = 1, last = 0, edge = 0;

        for (var i = 0; i < into.Length; i++)
        {
            if (i % RecipeRenderer.Step == 0)
            {
                var time = i / (double)SoundFormat.SampleRate;
                while (at + 1 < targets.Count && targets[at + 1].Time <= time) at++;
                level = time < closes ? 1 : (float)Math.Pow(Math.Max(0, 1 - (time - closes) / (closing + .03)), .8);      // no mouth shuts like a switch
                jitter += (random.Spread(.012 + .05 * throat.Roughness) - jitter) * .2;
                var vibrato = vibratoHertz > 0 ? Math.Sin(2 * Math.PI * vibratoHertz * time) * vibratoCents * Math.Min(1, time * 5) / 100 : 0;
                var hertz = pitch.At(time, note, pitchStretch) * transpose * Notes.Ratio(vibrato) * (1 + jitter);
                speed = hertz / SoundFormat.SampleRate;
                MoveMouth(targets[at].Resonances, (float)hertz);
                if (tuned != at && targets[at].Hiss > 0)
                {
                    hissFilter.Tune(Math.Min(targets[at].HissHertz / MathF.Sqrt(throat.Size), 15000), targets[at].HissFocus);
                    tuned = at;
                }
            }

            voiced += (targets[at].Voiced - voiced) * soon * .7f;
            air += (targets[at].Air - air) * soon;
            hiss += (targets[at].Hiss - hiss) * soon * 2;

            phase += speed;
            if (phase >= 1)
            {
                phase -= 1;
                shimmer = 1 + (float)random.Spread(.06 + .5 * throat.Roughness);
                growl = 1 - growl;
            }

            var breath = random.Noise() * (air * .55f * throat.Crispness + voiced * throat.Breath * (phase < c_Shut ? 1 : .3f));
            var source = (float)Buzz(phase, speed) * voiced * level * shimmer * (float)(1 - throat.Roughness * .6 * growl) + breath;
            edge += s_Edge * (source - last - edge);
            last = source;
            into[i] += Resound(source + edge * 5 * throat.Brightness);       // a shout is brighter than talk
            if (hiss > .001f) into[i] += hissFilter.Run(random.Noise(), EFilter.BandPass) * hiss * 1.2f * throat.Crispness;
        }
    }

    /// <summary>The flow of air through the cords, as its slope.</summary>
    static double Buzz(double phase, double speed)
    {
        var slope = 0.0;
        if (phase < c_Open)
        {
            var x = phase / c_Open;
            slope = 6 * x * (1 - x) / c_Open * .16;
        }
        else if (phase < c_Shut) slope = -2 * (phase - c_Open) / (c_Shut - c_Open) / (c_Shut - c_Open) * .16;

        var sinceShut = phase - c_Shut;
        if (sinceShut < 0) sinceShut += 1;
        return slope + .8 * Oscillator.Smooth(sinceShut, Math.Min(speed, .2));
    }

    void MoveMouth(float[] towards, float hertz)
    {
        for (var i = 0; i < 3; i++)
        {
            m_Nearing[i] += (towards[i] - m_Nearing[i]) * m_Glide;
            m_Now[i] += (m_Nearing[i] - m_Now[i]) * m_Glide;
        }
        for (var i = 0; i < c_Resonances; i++)
        {
            var centre = (i < 3 ? m_Now[i] : 3500 + (i - 3) * 1000) / throat.Size;
            if (i == 0) centre = MathF.Max(centre, hertz * .85f);
            if (centre > SoundFormat.SampleRate * .45f)
            {
                m_Input[i] = 1;
                m_FromLast[i] = m_FromBefore[i] = 0;
                continue;
            }
            var width = (i switch { 0 => 70 + 40 * throat.Nasality, 1 => 95, 2 => 150, _ => 190 + 70 * (i - 3) }) / MathF.Sqrt(throat.Size);
            var decay = MathF.Exp(-MathF.PI * width / SoundFormat.SampleRate);
            m_FromBefore[i] = -decay * decay;
            m_FromLast[i] = 2 * decay * MathF.Cos(2 * MathF.PI * centre / SoundFormat.SampleRate);
            m_Input[i] = 1 - m_FromLast[i] - m_FromBefore[i];
        }
    }

    float Resound(float x)
    {
        for (var i = c_Resonances - 1; i >= 0; i--)
        {
            var y = m_Input[i] * x + m_FromLast[i] * m_Last[i] + m_FromBefore[i] * m_Before[i];
            m_Before[i] = m_Last[i];
            m_Last[i] = y;
            x = y;
        }
        return x;
    }
}
