using System.Numerics;
using PawBrawl.App.Interactions;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Motion;

namespace PawBrawl.Match.Hud.Displays;

/// <summary>A number that jumps up out of somebody, to the left or to the right, and goes back into its pool.</summary>
public sealed class PopupText : TQBehaviour
{
    const string c_Animation = "PopupTextAnim";

    [Setting] Curve m_YOffsetCurve = Curve.EaseInOut;
    [Setting] float m_YOffsetValue = 1;
    [Setting] float m_YOffsetStartValue;
    [Setting] Curve m_XOffsetCurve = Curve.EaseInOut;
    [Setting] float m_XOffsetValue = 1;
    [Setting] float m_XOffsetStartValue;
    [Setting] float m_Duration = 0.5f;

    Area? m_Rect;
    Text? m_Text;
    WorldToScreenUI? m_WorldToScreenUI;
    UI_BaseAnimator? m_BaseAnimator;
    Vector3 m_TextDirection;
    float m_Time;

    public void SetText(string text)
    {
        if (m_Text != null) m_Text.Value = text;
    }

    public void Show(SceneObject toFollow, Vector3 startOffset)
    {
        if (m_Rect == null) return;
        m_WorldToScreenUI.Live()?.Show(toFollow, startOffset);
        Begin();
    }

    public void Show(Vector3 position, Vector3 startOffset)
    {
        if (m_Rect == null) return;
        m_WorldToScreenUI.Live()?.Show(position, startOffset);
        Begin();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Text = Object.Find("Text")?.Get<Text>();
        (m_Rect, m_WorldToScreenUI, m_BaseAnimator) = (Get<Area>(), Get<WorldToScreenUI>(), Get<UI_BaseAnimator>());
        m_Rect.IsValid("PopupText.m_Rect");
        m_WorldToScreenUI.IsValid("PopupText.m_WorldToScreenUI");
        m_BaseAnimator.IsValid("PopupText.m_BaseAnimator");
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_Time >= m_Duration) return;
        m_Time = Math.Min(m_Time + World.Clock.Delta, m_Duration);
        Move();
    }

    void Begin()
    {
        m_TextDirection = Lehmer.Range(-1f, 1f) < 0 ? -Vector3.UnitX : Vector3.UnitX;
        m_Time = 0;
        Move();
        AnimActivator.PlayAnimations(Object, c_Animation, onEndAnimation: () => m_WorldToScreenUI.Live()?.Hide(hideWithAnimation: false));
    }

    void Move()
    {
        float part = m_Time / m_Duration / (m_BaseAnimator is { AnimationTime: > 0 } animator ? animator.AnimationTime : 1);
        m_WorldToScreenUI.Live()?.SetOffset(new Vector3(0, m_YOffsetCurve.At(part) * m_YOffsetValue + m_YOffsetStartValue, 0)
            + m_TextDirection * (m_XOffsetCurve.At(part) * m_XOffsetValue + m_XOffsetStartValue));
    }
}
