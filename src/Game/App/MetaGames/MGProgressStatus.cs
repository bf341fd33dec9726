/*
 * Writes a countdown kept by the base class to a time text, a percentage and a bar, any of which
 * may be missing. While time is left Refresh updates them from Ratio; at the end the base calls
 * RefreshFinish, which puts the closing state.
 */
using PawBrawl.Engine.Interface;

namespace PawBrawl.App.MetaGames;

/// <summary>The same as time, percentage and slider.</summary>
public sealed class MGProgressStatus : MGProgressTime
{
    [Setting] bool m_ShowReadyAtEnd, m_ShowSlider;
    [Setting] bool m_ShowRatio = true;

    Text? m_Time, m_Ratio;
    Slider? m_Slider;

    protected override void OnCreate()
    {
        base.OnCreate();
        (m_Time, m_Ratio, m_Slider) = (Object.Find("TextProgressTime")?.Get<Text>(), Object.Find("TextProgressRatio")?.Get<Text>(), Object.Find("Slider")?.Get<Slider>());
    }

    protected override void OnStart()
    {
        base.OnStart();
        m_Ratio.Live()?.Object.Parent.Live()?.SetActive(m_ShowRatio);
        m_Slider.Live()?.Object.Parent.Live()?.SetActive(m_ShowSlider);
    }

    protected override bool Refresh()
    {
        // True means RefreshFinish has already written the end state, which the old Ratio must not
        // overwrite.
        if (base.Refresh()) return true;
        // The cast cuts off, so 0.999 shows as 99 percent.
        if (m_Ratio != null) m_Ratio.Value = DisplayHelper.DisplayPercent((int)(Ratio * 100));
        if (m_Slider != null) m_Slider.Value = Ratio;
        return false;
    }

    protected override void RefreshFinish()
    {
        // Raises OnProgressDone first, so a time text set by a listener is replaced below.
        base.RefreshFinish();
        if (m_Ratio != null) m_Ratio.Value = "";
        UpdateText(m_ShowReadyAtEnd ? "Ready" : "");
        if (m_Slider != null) m_Slider.Value = m_Slider.Max;
    }

    protected override void UpdateText(string text)
    {
        if (m_Time != null) m_Time.Value = text;
    }
}
