/*
 * Passes values and words on to a child slider and a child text, and skips whichever is missing.
 */
using PawBrawl.Engine.Interface;

namespace PawBrawl.App.MetaGames;

/// <summary>A bar that says in words how far it is.</summary>
public sealed class SliderText : TQBehaviour
{
    Slider m_LevelSlider = null!;
    Text m_LevelText = null!;

    public void SetValue(float value, float maximum)
    {
        // The tuple is stored from left to right, so Max is already the new one when Value is
        // written.
        if (m_LevelSlider != null) (m_LevelSlider.Max, m_LevelSlider.Value) = (maximum, value);
    }

    public void SetText(string text)
    {
        if (m_LevelText != null) m_LevelText.Value = text;
    }

    public void EnableText(bool enable) => m_LevelText.Live()?.Object.SetActive(enable);

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_LevelSlider, "Slider");
        FindComponent(out m_LevelText, "Text");
    }
}
