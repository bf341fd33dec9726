using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;
using PawBrawl.UI.Looks;

namespace PawBrawl.UI.Buttons;

/// <summary>A button with a complete look of its own for each state, blending from one to the next. May stay on like a toggle.</summary>
public sealed class GradientImageButton : Button, ISelected, IDeselected
{
    [Setting] ButtonVisual m_NormalVisual = new();
    [Setting] ButtonVisual m_HighlightedVisual = new();
    [Setting] ButtonVisual m_PressedVisual = new();
    [Setting] ButtonVisual m_DisabledVisual = new();
    [Setting] ButtonVisual m_SelectedVisual = new();
    [Setting] float m_FadeDuration = 0.1f;
    [Setting] Graphic? m_BackgroundGradient;
    [Setting] Graphic[] m_BackgroundsGradient = [];
    [Setting] Graphic? m_OutlineGradient;
    [Setting] Graphic[] m_OutlinesGradient = [];
    [Setting] Graphic? m_IconGradient;
    [Setting] Graphic[] m_IconsGradient = [];
    [Setting] Text? m_TargetText;
    [Setting] bool m_ReverseColors;
    [Setting] bool m_BehaveAsToggle;
    [Setting("IsOn")] bool m_IsOn;

    readonly TQGradientTween.TweenRunner<TQGradientTween.GradientTween> m_ColorTweenRunner = new();
    bool m_IsSelected;

    /// <summary>Only shown by those that behave as toggles.</summary>
    [NotSetting]
    public bool IsOn
    {
        get => m_IsOn;
        set
        {
            m_IsOn = value;
            ChangeColor(value ? Pressed : Normal, false);
        }
    }

    public void ChangeColor(ButtonVisual visual, bool instant)
    {
        if (instant) SetVisual(visual);
        else CrossFadeButtonVisual(visual, m_FadeDuration);
    }

    public void SetVisual(ButtonVisual visual)
    {
        ChangeGradientColor(m_BackgroundGradient, m_BackgroundsGradient, visual.Background);
        ChangeGradientColor(m_OutlineGradient, m_OutlinesGradient, visual.Outline);
        if (m_TargetText != null)
        {
            if (visual.FontMaterial.Length > 0) m_TargetText.Style = visual.FontMaterial;
            (m_TargetText.Color, m_TargetText.LowerColor) = (visual.FontColorGradient.TopLeft, visual.FontColorGradient.BottomLeft);
        }
        ChangeGradientColor(m_IconGradient, m_IconsGradient, IconColors(visual));
    }

    void ISelected.OnSelected() => Select(true);
    void IDeselected.OnDeselected() => Select(false);

    protected override void OnCreate()
    {
        base.OnCreate();
        m_ColorTweenRunner.Init(this);
        StateChanged += _ => DoStateTransition(instant: false);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        DoStateTransition(instant: true);
    }

    ButtonVisual Normal => m_ReverseColors ? m_PressedVisual : m_NormalVisual;
    ButtonVisual Pressed => m_ReverseColors ? m_NormalVisual : m_PressedVisual;

    void Select(bool selected)
    {
        m_IsSelected = selected;
        DoStateTransition(instant: false);
    }

    void DoStateTransition(bool instant) => ChangeColor(m_BehaveAsToggle && m_IsOn ? Pressed : State switch
    {
        EControlState.Disabled => m_DisabledVisual,
        EControlState.Pressed => Pressed,
        _ when m_IsSelected => m_ReverseColors ? m_PressedVisual : m_SelectedVisual,
        EControlState.Hovered => m_ReverseColors ? m_PressedVisual : m_HighlightedVisual,
        _ => Normal,
    }, instant);

    /// <summary>Only buttons with an icon, a background and an outline blend; the others get their look at once.</summary>
    void CrossFadeButtonVisual(ButtonVisual target, float duration)
    {
        if (m_IconGradient == null || m_BackgroundGradient == null || m_OutlineGradient == null)
        {
            SetVisual(target);
            return;
        }
        var current = new ButtonVisual
        {
            Background = Gradient.Of(m_BackgroundGradient), Outline = Gradient.Of(m_OutlineGradient), IconDirection = Gradient.Of(m_IconGradient).Direction,
            FontMaterial = m_TargetText != null ? m_TargetText.Style : "", FontColorGradient = LabelColors(),
        };
        if (current == target)
        {
            m_ColorTweenRunner.StopTween();
            return;
        }
        var tween = new TQGradientTween.GradientTween { StartButtonVisual = current, TargetButtonVisual = target, duration = duration, ignoreTimeScale = true };
        tween.AddOnChangedCallback(SetVisual);
        m_ColorTweenRunner.StartTween(tween);
    }

    CornerColors LabelColors()
    {
        if (m_TargetText == null) return new();
        Color top = m_TargetText.Color, bottom = m_TargetText.LowerColor ?? top;
        return new() { TopLeft = top, TopRight = top, BottomLeft = bottom, BottomRight = bottom };
    }

    static Gradient IconColors(ButtonVisual visual) => new()
    {
        Direction = visual.IconDirection, Color1 = visual.FontColorGradient.TopLeft,
        Color2 = visual.IconDirection == EGradientDirection.Vertical ? visual.FontColorGradient.BottomLeft : visual.FontColorGradient.TopRight,
    };

    static void ChangeGradientColor(Graphic? first, Graphic[] others, Gradient gradient)
    {
        if (first == null) return;
        gradient.ApplyTo(first);
        foreach (var graphic in others)
            if (graphic) gradient.ApplyTo(graphic);
    }
}
