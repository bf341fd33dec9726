/*
 * Drives a loading bar from the asset loader's readings, in one of two modes. Init must run first,
 * because the Show methods write to the slider it finds. Each Show method resets the bar through
 * Begin and then raises its own flag, which OnUpdate checks every frame. Loading also sets the
 * text, while downloading moves only the bar.
 */
using PawBrawl.Engine.Interface;

namespace PawBrawl.Services.Screens;

/// <summary>Follows what the asset loader is doing. While it loads without telling how far it is, the bar creeps on.</summary>
public sealed class ProgressBar : TQBehaviour
{
    const float c_MinSliderValue = 0.06f;
    const float c_MaxSliderValue = 0.95f;

    Slider m_ProgressBar = null!;
    Text m_UILoadingPercent = null!;
    bool m_AddValue, m_UpdateLoadingProgress, m_UpdateDownloadingProgress;

    public void Init()
    {
        FindComponent(out m_ProgressBar, "ProgressBarSlider");
        FindComponent(out m_UILoadingPercent, "LoadingPercent");
    }

    public void ShowLoadingProgress()
    {
        Begin();
        // Otherwise adding, once switched on by an earlier load, would carry over into this one.
        m_AddValue = false;
        m_UpdateLoadingProgress = true;
    }

    public void ShowDownloadingProgress()
    {
        Begin();
        m_UpdateDownloadingProgress = true;
    }

    public void Hide() => Object.SetActive(false);

    /// <summary>The text for a bar's value.</summary>
    public static string Percentage(float value) =>
        DisplayHelper.DisplayPercent(value < c_MinSliderValue ? 0 : value > c_MaxSliderValue ? 100 : (int)Math.Round(value * 100.0, MidpointRounding.ToEven));

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_UpdateLoadingProgress) FollowLoading(AssetLoader.ComputeProgression());
        if (m_UpdateDownloadingProgress && AssetLoader.ComputeDownloadProgression() is > c_MinSliderValue and var p) m_ProgressBar.Value = p;
    }

    void FollowLoading(float p)
    {
        // A reading of 0.06 or less leaves the bar where it is and switches to adding. From 0.06,
        // later readings of 0.2 then give 0.26, 0.46 and so on per frame, until 0.95 caps it.
        if (p > c_MinSliderValue) m_ProgressBar.Value = Math.Clamp(m_AddValue ? p + m_ProgressBar.Value : p, c_MinSliderValue, c_MaxSliderValue);
        else if (m_ProgressBar.Value > 0) m_AddValue = true;
        m_UILoadingPercent.Value = Percentage(m_ProgressBar.Value);
    }

    void Begin()
    {
        m_ProgressBar.Value = c_MinSliderValue;
        // Both flags fall, so the caller that raises its own ends the other mode.
        m_UpdateLoadingProgress = m_UpdateDownloadingProgress = false;
        Object.SetActive(true);
    }
}
