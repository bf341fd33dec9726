using System.Collections.Frozen;

namespace PawBrawl.Engine.Sound.Synthesis;

/// <summary>Things that ring when struck: each is a handful of partials that die away one by one.</summary>
static class StruckBody
{
    /// <summary>Ratio to the lowest frequency, level, share of the ring time.</summary>
    readonly record struct Partial(float Ratio, float Level, float Ring);

    static readonly FrozenDictionary<string, Partial[]> s_Bodies = new Dictionary<string, Partial[]>
    {
        ["wood"] = [new(1, 1, 1), new(3.98f, .32f, .32f), new(9.6f, .14f, .12f), new(16.2f, .05f, .06f)],
        ["kalimba"] = [new(1, 1, 1), new(2, .1f, .7f), new(5.6f, .2f, .22f), new(8.9f, .1f, .12f), new(14.3f, .05f, .07f)],
        ["metal"] = [new(1, 1, 1), new(2.756f, .6f, .7f), new(5.404f, .45f, .5f), new(8.933f, .3f, .35f), new(13.34f, .18f, .2f)],
        ["bell"] =
        [
            new(.5f, .35f, 1.3f), new(1, 1, 1), new(1.19f, .45f, .8f), new(1.5f, .25f, .6f), new(2, .7f, .7f),
            new(2.51f, .3f, .45f), new(3.01f, .3f, .4f), new(4.17f, .25f, .3f), new(5.43f, .15f, .2f),
        ],
        ["glass"] =
        [
            new(1, 1, 1), new(1.004f, .5f, .9f), new(2.32f, .55f, .7f), new(4.25f, .45f, .5f), new(6.63f, .3f, .35f), new(9.38f, .18f, .2f),
        ],
        ["crystal"] =
        [
            new(1, 1, 1), new(1.007f, .6f, .9f), new(2.01f, .35f, .8f), new(2.74f, .5f, .6f), new(4.07f, .45f, .5f),
            new(5.43f, .4f, .4f), new(7.2f, .28f, .3f), new(9.9f, .2f, .2f),
        ],
        ["stone"] =
        [
            new(1, 1, 1), new(1.34f, .8f, .8f), new(1.78f, .7f, .7f), new(2.27f, .6f, .6f), new(2.91f, .5f, .5f),
            new(3.63f, .4f, .4f), new(4.8f, .3f, .3f), new(6.1f, .2f, .25f),
        ],
        ["skin"] =
        [
            new(1, 1, 1), new(1.59f, .55f, .6f), new(2.14f, .4f, .45f), new(2.3f, .3f, .4f), new(2.65f, .25f, .35f),
            new(2.92f, .2f, .3f), new(3.6f, .12f, .25f),
        ],
        ["tin"] =
        [
            new(1, .8f, 1), new(1.47f, 1, .9f), new(2.09f, .8f, .8f), new(2.56f, .9f, .7f), new(3.39f, .7f, .6f),
            new(4.08f, .8f, .6f), new(5.3f, .6f, .5f), new(6.6f, .5f, .4f), new(8.7f, .4f, .35f),
        ],
    }.ToFrozenDictionary();

    public static bool Exists(string name) => s_Bodies.ContainsKey(name);

    /// <param name="ring">Seconds until silence.</param>
    /// <param name="brightness">Level of the high partials; 1 leaves them as they are.</param>
    public static void Strike(Span<float> into, string name, Sweep frequency, float note, double stretch, double ring, double brightness, ref SoundRandom random)
    {
        var lowest = frequency.At(0, note);
        foreach (var partial in s_Bodies[name])
        {
            var ratio = partial.Ratio * (1 + random.Spread(.002));
            if (ratio * lowest > 17000) continue;

            var seconds = ring * partial.Ring * stretch;
            var length = (int)Math.Min(into.Length, seconds * SoundFormat.SampleRate);
            var decay = Math.Exp(-6.9 / Math.Max(1, seconds * SoundFormat.SampleRate));
            // a point turning round a shrinking circle: no sine for every sample
            double x = 0, y = partial.Level * Math.Pow(brightness, Math.Log2(Math.Max(partial.Ratio, 1)) + .001), turnX = 0, turnY = 0;
            for (var i = 0; i < length; i++)
            {
                if (i == 0 || !frequency.IsFlat && i % RecipeRenderer.Step == 0)
                {
                    var angle = 2 * Math.PI * ratio * frequency.At(i / (double)SoundFormat.SampleRate, note, stretch) / SoundFormat.SampleRate;
                    turnX = Math.Cos(angle) * decay;
                    turnY = Math.Sin(angle) * decay;
                }
                into[i] += (float)x;
                (x, y) = (x * turnX + y * turnY, y * turnX - x * turnY);
            }
        }
    }
}
