using System.Numerics;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Graphics.Effects;

namespace PawBrawl.Match.Stage;

/// <summary>Lets a decal grow or fade in.</summary>
public sealed class DecalFadeIn : TQBehaviour
{
    [Setting] bool m_FadeAtStart = true;

    /// <summary>This component goes when it is done. One that is used again must stay.</summary>
    [Setting] bool m_DestroyAtEnd = true;

    /// <summary>From the progress to what is seen of it; even without one.</summary>
    [Setting] Curve m_FadeCurve;
    [Setting] float m_FadeSizeDuration = 0.5f;
    [Setting] bool m_FadeWidth = true, m_FadeHeight = true, m_FadeWeight, m_FadeOpacity;

    DecalProjector? m_Decal;
    Vector3 m_StartSize, m_FinalSize;
    float m_FinalOpacity, m_Progress = 1;

    /// <summary>Also in the middle of a fade.</summary>
    public void StartFade()
    {
        if (m_Decal == null) return;
        if (m_Progress < 1) Show(1);
        m_Progress = 0;
        (m_FinalSize, m_FinalOpacity) = (m_Decal.Size, m_Decal.FadeFactor);
        m_StartSize = new(m_FadeWidth ? 0 : m_FinalSize.X, m_FadeWeight ? 0 : m_FinalSize.Y, m_FadeHeight ? 0 : m_FinalSize.Z);
        Show(0);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Decal = Get<DecalProjector>();
        if (m_Decal.IsValid("DecalFadeIn.DecalProjector") && m_FadeAtStart) StartFade();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_Decal == null) return;
        if (m_Progress >= 1)
        {
            if (m_DestroyAtEnd) Destroy();
            return;
        }
        m_Progress += World.Clock.Delta / m_FadeSizeDuration;
        Show(Math.Clamp(m_FadeCurve.IsEmpty ? m_Progress : m_FadeCurve.At(m_Progress), 0, 1));
    }

    void Show(float blend)
    {
        if (m_FadeOpacity) m_Decal!.FadeFactor = blend * m_FinalOpacity;
        m_Decal!.Size = Vector3.Lerp(m_StartSize, m_FinalSize, blend);
    }
}
