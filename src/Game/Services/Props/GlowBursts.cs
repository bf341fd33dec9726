using System.Collections;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Effects;

namespace PawBrawl.Services.Props;

/// <summary>A rim of light that flares up together with sparks, fades, and begins again. Waits for its first user.</summary>
public abstract class GlowBursts : Component
{
    const string c_FresnelColor = "_FresnelColor";
    const int c_RimMaterial = 1;

    Material? m_FresnelMaterial;

    public Color FresnelColor { get; set; }
    public float FresnelIntensity { get; set; } = 7;

    /// <summary>Intensity lost in a second of fading.</summary>
    public float FresnelCooldownSpeed { get; set; } = 1;

    /// <summary>Its second material has the rim.</summary>
    public Renderer? ReduruzaRenderer { get; set; }

    public List<Particles> ElectricArcParticles { get; set; } = [];

    /// <summary>Seconds of full glow.</summary>
    public float ParticleLifespan { get; set; } = 1;

    /// <summary>Seconds that the next fading takes.</summary>
    protected abstract float DrawTimeBetweenBursts();

    protected virtual void Note(string text) { }

    /// <summary>Shows the glow after so many seconds of fading.</summary>
    protected virtual void Show(float faded)
    {
        if (m_FresnelMaterial != null) m_FresnelMaterial.SetColor(c_FresnelColor, Shine(FresnelColor, FresnelIntensity - faded * FresnelCooldownSpeed));
    }

    protected static Color Shine(Color color, float intensity) => new(color.R * intensity, color.G * intensity, color.B * intensity, 1);

    /// <summary>The renderer's own material in a slot; none if it has fewer.</summary>
    protected Material? MaterialAt(int slot) => ReduruzaRenderer != null ? ReduruzaRenderer.Materials.ElementAtOrDefault(slot) : null;

    protected override void OnStart()
    {
        m_FresnelMaterial = MaterialAt(c_RimMaterial);
        Note("Starting Fresnel Adjuster");
        StartRoutine(Burst());
    }

    IEnumerator Burst()
    {
        while (true)
        {
            Note("Firing Particle");
            foreach (var particles in ElectricArcParticles) particles.Restart();
            for (var time = 0f; time < ParticleLifespan; time += World.Clock.Delta)
            {
                Show(0);
                yield return null;
            }
            Note("Holding Fresnel Intensity Finished");

            Note("Reducing Fresnel Intensity");
            var duration = DrawTimeBetweenBursts();
            for (var time = 0f; time < duration; time += World.Clock.Delta)
            {
                Show(time);
                yield return null;
            }
            Note("Reducing Fresnel Intensity Finished");
            if (ParticleLifespan + duration <= 0) yield return null;
        }
    }
}
