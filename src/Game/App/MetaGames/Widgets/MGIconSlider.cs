/*
 * Joins a child slider and a child image, found in OnCreate; calls made before that have no
 * effect.
 */
using PawBrawl.Engine.Interface;

namespace PawBrawl.App.MetaGames.Widgets;

/// <summary>A bar with its picture.</summary>
public sealed class MGIconSlider : TQBehaviour
{
    Slider m_IconSlider = null!;
    Image m_IconImage = null!;

    public void SetValue(float value, float maximum)
    {
        if (m_IconSlider != null) (m_IconSlider.Max, m_IconSlider.Value) = (maximum, value);
    }

    /// <summary>Takes over what another image shows; nothing without one.</summary>
    public void SetIconImage(Image? image)
    {
        // Copies the sprite once, so a later change of the source image is not followed. A null or
        // destroyed source clears the icon.
        if (m_IconImage != null) m_IconImage.Sprite = image.Live()?.Sprite;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_IconSlider, "Slider");
        FindComponent(out m_IconImage, "Icon");
    }
}
