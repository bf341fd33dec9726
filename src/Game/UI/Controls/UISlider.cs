/*
 * Writes a slider's value into a text at each change, and lets code read or set that value, which
 * is 0 without a slider.
 */
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Controls;

/// <summary>Shows a slider's value as a number.</summary>
public sealed class UISlider : TQBehaviour
{
    const string c_FloatFormat = "0.00";

    [Setting] Slider? m_Slider;
    [Setting] Text? m_TextValue;

    [NotSetting]
    public float Value
    {
        get => m_Slider != null ? m_Slider.Value : 0;
        set { if (m_Slider != null) m_Slider.Value = value; }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // The culture gives the decimal sign: 0.5 becomes 0.50 or 0,50.
        if (m_Slider != null) m_Slider.Changed += value => { if (m_TextValue != null) m_TextValue.Value = value.ToString(c_FloatFormat, DisplayHelper.CurrentCultureInfo); };
    }
}
