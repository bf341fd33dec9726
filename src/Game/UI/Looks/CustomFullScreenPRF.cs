using System.Collections;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.UI.Looks;

[Settings]
public class PropertyMaterial
{
    /// <summary>The name of a number of the material.</summary>
    public string Property { get; set; } = "";
}

[Settings]
public sealed class AnimPropertyMaterial : PropertyMaterial
{
    /// <summary>Seconds of one cycle.</summary>
    public float Duration { get; set; } = 1;

    /// <summary>The value over a cycle.</summary>
    public Curve Curve { get; set; }
}

/// <summary>A screen pass and how it pulses.</summary>
[Settings]
public sealed class CustomFullScreenPRF
{
    Routine? m_Animation;
    bool m_IsLooping, m_IsPlaying;

    public AnimPropertyMaterial AnimPropertyMat { get; set; } = new();

    /// <summary>Its object's name says which <see cref="EFullScreenPRF"/> it is.</summary>
    public ScreenPass? FullScreenPRF { get; set; }

    public void InitMaterialByDefault() => Set(0);

    public void StartAnimation()
    {
        if (m_Animation != null) return;
        m_IsPlaying = true;
        m_Animation = CoroutineManager.StartCoroutine(Animate(), mode: ECoroutinePersistanceMode.Persistent);
    }

    public void StopAnimation()
    {
        CoroutineManager.StopCoroutine(m_Animation);
        m_Animation = null;
        m_IsPlaying = false;
    }

    public void SetLoop(bool isEnable) => m_IsLooping = isEnable;
    public bool IsLooping() => m_IsLooping;
    public bool IsPlaying() => m_IsPlaying;

    /// <summary>A cycle lasts a frame at least, also when it was given no time.</summary>
    IEnumerator Animate()
    {
        do
        {
            float time = 0;
            do
            {
                Set(AnimPropertyMat.Duration > 0 ? time / AnimPropertyMat.Duration : 0);
                yield return null;
                time += World.Clock.Delta;
            }
            while (time < AnimPropertyMat.Duration);
            Set(1);
        }
        while (m_IsLooping);
        m_Animation = null;
        m_IsPlaying = false;
    }

    void Set(float progress)
    {
        if (FullScreenPRF != null && FullScreenPRF.Material is { } material) material.SetFloat(AnimPropertyMat.Property, AnimPropertyMat.Curve.At(progress));
    }
}
