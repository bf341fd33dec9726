namespace PawBrawl.Engine.Sound.Synthesis;

/// <summary>A string: noise running round a loop, each round a little duller.</summary>
static class PluckedString
{
    public static void Pluck(Span<float> into, double hertz, double ring, double brightness, ref SoundRandom random)
    {
        var damping = (float)(.5 - .42 * brightness);
        var period = SoundFormat.SampleRate / hertz - damping;
        var length = Math.Max(2, (int)(period - .1));
        var rest = period - length;
        var line = Pick(length, brightness, ref random);

        var loss = (float)Math.Exp(-6.9 / (ring * hertz));
        var tuning = (float)((1 - rest) / (1 + rest));
        float last = 0, tunedIn = 0, tuned = 0;
        var at = 0;
        for (var i = 0; i < into.Length; i++)
        {
            var now = line[at];
            var dull = now * (1 - damping) + last * damping;
            last = now;
            tuned = tuning * dull + tunedIn - tuning * tuned;      // the fraction of a sample that brings it in tune
            tunedIn = dull;
            line[at] = tuned * loss;
            if (++at >= length) at = 0;
            into[i] += now;
        }
    }

    static float[] Pick(int length, double brightness, ref SoundRandom random)
    {
        var noise = new float[length + 1];
        float soft = 0, sum = 0;
        for (var i = 0; i < noise.Length; i++)
        {
            soft += (float)(.25 + .7 * brightness) * (random.Noise() - soft);
            noise[i] = soft;
            sum += soft;
        }

        var mean = sum / noise.Length;
        var nearEnd = Math.Max(1, length / 6);
        var line = new float[noise.Length];
        for (var i = 0; i < line.Length; i++) line[i] = noise[i] - mean - .8f * (noise[(i + nearEnd) % noise.Length] - mean);
        return line;
    }
}
