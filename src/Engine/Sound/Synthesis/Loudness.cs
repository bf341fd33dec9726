namespace PawBrawl.Engine.Sound.Synthesis;

/// <summary>How loud samples are to the ear, in dB under full scale.</summary>
public static class Loudness
{
    /// <param name="window">Seconds that the ear sums up.</param>
    public static double Loudest(ReadOnlySpan<float> samples, double window = .1)
    {
        const int block = 64;
        var ear = new EarWeighting();
        var energies = new float[(samples.Length + block - 1) / block];
        for (var i = 0; i < samples.Length; i++)
        {
            var heard = ear.Run(samples[i]);
            energies[i / block] += (float)(heard * heard);
        }

        var width = Math.Max(1, (int)(window * SoundFormat.SampleRate / block));
        double sum = 0, most = 0;
        for (var i = 0; i < energies.Length; i++)
        {
            sum += energies[i];
            if (i >= width) sum -= energies[i - width];
            most = Math.Max(most, sum);
        }
        return -.691 + 10 * Math.Log10(most / (width * block) + 1e-12);
    }
}
