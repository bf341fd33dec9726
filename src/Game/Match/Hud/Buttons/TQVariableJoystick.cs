using System.Numerics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;

namespace PawBrawl.Match.Hud.Buttons;

/// <summary>The stick that moves the avatar. A light around it shows the way, the brighter the further it is pushed.</summary>
public sealed class TQVariableJoystick : VariableJoystick
{
    /// <summary>What lies there while nobody touches it.</summary>
    [Setting] Area? m_JoystickImpostorRect;
    [Setting] Area? m_IndicatorRect;
    [Setting] float m_IndicatorOffset = 100;
    [Setting] float m_IndicatorAlphaIntensity = 1;
    Image? m_IndicatorImg;

    protected override void OnCreate()
    {
        if (m_IndicatorRect != null)
        {
            m_IndicatorImg = m_IndicatorRect.Get<Image>();
            m_IndicatorImg.IsValid("TQVariableJoystick.m_IndicatorImg");
        }
        base.OnCreate();
    }

    protected override void PointerDown(PointerEvent e)
    {
        base.PointerDown(e);
        ShowImpostor(false);
    }

    protected override void Drag(PointerEvent e)
    {
        base.Drag(e);
        ShowImpostor(false);
    }

    protected override void ResetInput()
    {
        base.ResetInput();
        ShowImpostor(true);
    }

    protected override void HandleInput(float magnitude, Vector2 normalised)
    {
        base.HandleInput(magnitude, normalised);
        UpdateIndicator(magnitude, normalised);
    }

    void UpdateIndicator(float magnitude, Vector2 normalised)
    {
        if (m_IndicatorRect == null) return;
        m_IndicatorRect.AnchoredPosition = normalised * m_IndicatorOffset;
        // Its own up points outwards.
        if (normalised != Vector2.Zero) m_IndicatorRect.Object.LocalAngles = new(0, 0, MathF.Atan2(-normalised.X, normalised.Y) * Angles.ToDegrees);
        if (m_IndicatorImg != null) m_IndicatorImg.Color = m_IndicatorImg.Color.Faded(Math.Min(m_IndicatorAlphaIntensity * magnitude, 1));
    }

    void ShowImpostor(bool shown)
    {
        if (JoystickType != EJoystickType.Fixed && m_JoystickImpostorRect != null && m_JoystickImpostorRect.Object.Active != shown) m_JoystickImpostorRect.Object.SetActive(shown);
    }
}
