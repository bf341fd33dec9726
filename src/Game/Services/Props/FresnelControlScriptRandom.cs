using System.Numerics;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Services.Props;

/// <summary>Bursts at random, with a pulse of the whole surface beside the rim. Waits for its first user.</summary>
public sealed class FresnelControlScriptRandom : GlowBursts
{
    const string c_EmissionColor = "_EmissionColor";
    const float c_LeastEmission = 1, c_MostEmission = 10_000, c_MostGreen = 100_000;

    Material? m_PulseMaterial;

    public Color PulseColor { get; set; }
    public float PulseIntensity { get; set; } = 7;
    public float PulseCooldownSpeed { get; set; } = 1;

    /// <summary>Shortest and longest, in seconds.</summary>
    public Vector2 TimeBetweenBursts { get; set; } = new(2, 4);

    protected override float DrawTimeBetweenBursts() => float.Lerp(TimeBetweenBursts.X, TimeBetweenBursts.Y, Lehmer.FloatValue);

    protected override void OnStart()
    {
        m_PulseMaterial = MaterialAt(0);
        base.OnStart();
    }

    protected override void Show(float faded)
    {
        base.Show(faded);
        var color = Shine(PulseColor, PulseIntensity - faded * PulseCooldownSpeed);
        if (faded > 0) color = new(Clamp(color.R), Clamp(color.G, c_MostGreen), Clamp(color.B), 1);
        if (m_PulseMaterial != null) m_PulseMaterial.SetColor(c_EmissionColor, color);
    }

    static float Clamp(float channel, float most = c_MostEmission) => Math.Clamp(channel, c_LeastEmission, most);
}
