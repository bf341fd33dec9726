using System.Collections;
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Effects;

/// <summary>Counts a number up on the text beside it, in real time. Hidden half way, it shows the last number and is done.</summary>
public sealed class UI_AnimationText : TQBehaviour
{
    const string c_Whole = "n0";

    [Setting] bool m_ClearTextAtAwake;
    [Setting] float m_Duration = 0.5f;
    Text? m_Text;
    string m_Format = "{0}";
    string? m_ValueFormat;
    Routine? m_AnimCoroutine;
    bool m_IsCounting;
    float m_Max;
    Action? m_OnComplete;

    /// <param name="format">Such as "+{0}".</param>
    /// <param name="duration">Seconds; none keeps the one before.</param>
    /// <param name="showDecimalOnly">Whole numbers.</param>
    /// <param name="onComplete">Not called when another count takes this one's place.</param>
    public void Play(string format, float minValue, float maxValue, float? duration = null, bool showDecimalOnly = true, Action? onComplete = null)
    {
        m_Duration = duration ?? m_Duration;
        m_Format = format;
        m_ValueFormat = showDecimalOnly ? c_Whole : null;
        m_AnimCoroutine?.Stop();
        (m_Max, m_OnComplete, m_IsCounting) = (maxValue, onComplete, true);
        if (EnabledInHierarchy) m_AnimCoroutine = StartRoutine(CoroutineStartAnimation(minValue, maxValue));
        else Complete();
    }

    /// <summary>Shows the last number at once.</summary>
    public void Finish()
    {
        m_AnimCoroutine?.Stop();
        if (m_IsCounting) Complete();
    }

    public void SetText(float value)
    {
        if (m_Text != null) m_Text.Value = string.Format(m_Format, value.ToString(m_ValueFormat, DisplayHelper.CurrentCultureInfo));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Text = Get<Text>();
        if (m_Text.IsValid("m_Text") && m_ClearTextAtAwake) m_Text.Value = "";
    }

    protected override void OnDisabled() => Finish();

    IEnumerator CoroutineStartAnimation(float min, float max)
    {
        for (float time = 0; time < m_Duration; time += World.Clock.RealDelta)
        {
            SetText(min + (max - min) * Math.Clamp(time / m_Duration, 0, 1));
            yield return null;
        }
        Complete();
    }

    void Complete()
    {
        m_IsCounting = false;
        SetText(m_Max);
        var onComplete = m_OnComplete;
        m_OnComplete = null;
        onComplete?.Invoke();
    }
}
