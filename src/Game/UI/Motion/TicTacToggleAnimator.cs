using System.Numerics;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Motion;

/// <summary>Slides a mark between the two labels of a switch. Its parts are found by their names.</summary>
public sealed class TicTacToggleAnimator : UI_BaseAnimator
{
    [Setting] Curve m_AnimationCurve = Curve.EaseInOut;

    Toggle m_Toggle = null!;
    Area m_Slider = null!, m_OffTransform = null!, m_OnTransform = null!;
    Text m_SliderText = null!, m_OffText = null!, m_OnText = null!;

    /// <summary>Shows the toggle's state from the next frame on, without a slide.</summary>
    public void InitLastFrame() => CoroutineManager.DelayOneFrame(() =>
    {
        if (m_Toggle != null) UpdateSpecificAnimation(m_Toggle.IsOn ? 1 : 0);
    }, this);

    public static Vector2 ChangeVector2(Vector2 vector, float x) => vector with { X = x };

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_Toggle, Name, considerRoot: true);
        FindComponent(out m_Slider, "Slider");
        FindComponent(out m_SliderText, "SliderText");
        FindComponent(out m_OffTransform, "OffText");
        FindComponent(out m_OffText, "OffText");
        FindComponent(out m_OnTransform, "OnText");
        FindComponent(out m_OnText, "OnText");
    }

    protected override void UpdateSpecificAnimation(float t)
    {
        if (m_Toggle == null || m_Slider == null || m_SliderText == null || m_OffTransform == null || m_OffText == null || m_OnTransform == null || m_OnText == null) return;
        float a = m_AnimationCurve.At(t);
        m_Slider.AnchoredPosition = ChangeVector2(m_Slider.AnchoredPosition, Between(m_OffTransform.AnchoredPosition.X, m_OnTransform.AnchoredPosition.X));
        m_Slider.SetSize(ChangeVector2(new(m_Slider.Width, m_Slider.Height), Between(m_OffTransform.Width, m_OnTransform.Width)));
        m_SliderText.Value = m_Toggle.IsOn ? m_OnText.Value : m_OffText.Value;

        float Between(float off, float on) => off + a * (on - off);
    }
}
