/*
 * Turns playing time into an offset, and the offset into the place of a band of light. OnCreate
 * builds a masked window with the band inside it; without an image nothing is built and only
 * Offset changes. Play starts the clock, OnUpdate advances it, and ResetEffect stops it and hides
 * the band, also on disabling. All of them go through SetOffset, where the band is sized and
 * placed.
 */
using System.Numerics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Effects;

/// <summary>A band of light that sweeps over the image beside it, when something is ready again.</summary>
public sealed class TQShinyEffect : TQBehaviour
{
    const float c_Slant = -20, c_Brightness = 0.4f, c_PictureBrightness = 0.8f;

    [Setting] bool m_UseUnscaledDeltaTime;
    [Setting] float m_Size = 0.3f;
    [Setting] int m_NbEffect = 1;
    [Setting] float m_Radius = 16;

    Image? m_Image;
    Image? m_Shape;
    Area? m_Window, m_Band;
    float m_Duration, m_Time;
    bool m_IsPlaying;

    /// <summary>How many times the band has crossed the image.</summary>
    public float Offset { get; private set; }

    /// <param name="duration">Seconds, for all sweeps together.</param>
    public void Play(float duration)
    {
        if (duration <= 0 || !Object.Active) return;
        ResetEffect();
        (m_Duration, m_Time, m_IsPlaying) = (duration, 0, true);
    }

    public void ResetEffect()
    {
        m_IsPlaying = false;
        SetOffset(0);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Image = Get<Image>();
        if (!m_Image.IsValid("TQShinyEffect.m_Image")) return;
        m_Image.Color = m_Image.Color.Faded(1);
        CreateBand();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!m_IsPlaying) return;
        m_Time += m_UseUnscaledDeltaTime ? World.Clock.RealDelta : World.Clock.Delta;
        m_IsPlaying = m_Time < m_Duration;
        // With 3 sweeps in 1 second, 0.5 seconds give 1.5, half way through the second sweep. The
        // last step sets the whole count, which hides the band.
        SetOffset(m_IsPlaying ? m_Time / m_Duration * m_NbEffect : m_NbEffect);
    }

    protected override void OnDisabled() => ResetEffect();

    /// <summary>Upon a picture only its shape lights up, where a soft window passes over it.</summary>
    void CreateBand()
    {
        var window = new SceneObject("Shine", Object);
        bool isPicture = m_Image!.Sprite is { Recipe: not null };
        // A picture's window is narrow and travels, so it hangs at the centre. Otherwise it fills
        // the image and stands still while the band travels inside it.
        m_Window = window.Add<Area>(a => (a.At, a.OutOfLayout) = (isPicture ? EAnchor.Center : EAnchor.Fill, true));
        window.Add<Mask>(m => m.Radius = isPicture ? 0 : m_Radius);
        var band = new SceneObject("Band", window);
        m_Band = band.Add<Area>();
        band.Add<Image>(i => (i.Color, i.CatchesPointer) = (Color.White.Faded(isPicture ? c_PictureBrightness : c_Brightness), false));
        if (isPicture) (m_Shape = band.Get<Image>()!).IsSilhouette = true;
        else band.LocalAngles = new(0, 0, c_Slant);
        SetOffset(0);
    }

    /// <summary>At whole numbers the band is out of sight.</summary>
    void SetOffset(float offset)
    {
        Offset = offset;
        if (m_Band == null || m_Window == null || m_Image == null) return;
        float width = m_Image.Area.Width, height = m_Image.Area.Height, across = offset - MathF.Floor(offset);
        m_Band.Object.SetActive(across > 0);
        // The distance from the middle at which a sweep begins and ends. Width 100, height 40 and
        // size 0.3 give 65, plus 20 for the slanted band: from -85 to 85.
        float reach = width * (1 + m_Size) / 2 + (m_Shape == null ? height / 2 : 0);
        var place = new Vector2(-reach + 2 * reach * across, 0);
        if (m_Shape == null)
        {
            m_Band.SetSize(new(width * m_Size, height * 2));
            m_Band.AnchoredPosition = place;
            return;
        }
        m_Shape.Sprite = m_Image.Sprite;
        m_Window.SetSize(new(width * m_Size, height));
        m_Window.Get<Mask>()!.Fade = new(width * m_Size / 2, 0);
        m_Window.AnchoredPosition = place;
        m_Band.SetSize(new(width, height));
        // The band is the window's child, so it moves back as far as the window moves on: 30
        // against -30 keeps the silhouette over the image.
        m_Band.AnchoredPosition = -place;
    }
}
