using PawBrawl.Engine.Graphics.Effects;

namespace PawBrawl.UI.Motion;

/// <summary>Tweens and particles that begin together. Waits for its first user.</summary>
public sealed class TweenSequence : TQBehaviour
{
    float? m_CachedMaxDuration;

    public TweenValue[] TweenTab { get; set; } = [];
    public Particles[] ParticleSystem { get; set; } = [];

    /// <summary>Seconds until the next sequence.</summary>
    public float Duration { get; set; }

    /// <summary>Lasts as long as its longest tween instead.</summary>
    public bool UseMaxDuration { get; set; }

    public void Play()
    {
        foreach (var tween in TweenTab)
            if (tween) tween.Play();
        foreach (var particles in ParticleSystem)
            if (particles) particles.Restart();
    }

    /// <summary>It has tweens, and all of them are switched off.</summary>
    public bool IsSkipable() => TweenTab.Any(t => t) && !TweenTab.Any(t => t && t.Object.ActiveInHierarchy);

    public float GetDuration() => m_CachedMaxDuration ??= UseMaxDuration ? TweenTab.Where(t => t).Select(t => t.Duration).DefaultIfEmpty(0).Max() : Duration;
}
