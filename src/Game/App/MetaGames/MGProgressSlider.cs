/*
 * Draws the countdown of its base class on a slider that is looked up anew at each use.
 */
using PawBrawl.Engine.Interface;

namespace PawBrawl.App.MetaGames;

/// <summary>The same as a slider.</summary>
public sealed class MGProgressSlider : MGProgressTime
{
    [Setting] bool m_Decrease;

    Slider? Slider => Object.Find("Slider")?.Get<Slider>();

    public void SetValue(float value, float maximum)
    {
        if (Slider is { } slider) (slider.Max, slider.Value) = (maximum, value);
    }

    protected override bool Refresh()
    {
        if (base.Refresh()) return true;
        // Runs only while time is left; a ratio of 0.25 shows as 0.75 when decreasing.
        if (Slider is { } slider) slider.Value = m_Decrease ? 1 - Ratio : Ratio;
        return false;
    }
}
