using PawBrawl.Engine.Interface;

namespace PawBrawl.Match.Hud.Buttons;

/// <summary>Covers of a button what is still missing.</summary>
public sealed class SliderImageFiller : TQBehaviour
{
    [Setting] Slider? m_Slider;

    /// <summary>The image beside it, unless another one is set.</summary>
    [Setting] Image? m_FillerImg;

    Image? Filler => m_FillerImg != null ? m_FillerImg : m_FillerImg = Get<Image>();

    /// <param name="fill">What is there, 0 to 1.</param>
    public void SetFillAmount(float fill)
    {
        float missing = 1 - Math.Clamp(fill, 0, 1);
        if (Filler is { } image) image.FillAmount = missing;
        if (m_Slider != null) m_Slider.Value = missing;
    }

    public float GetFillAmount() => Filler != null && m_Slider != null ? Filler.FillAmount : 0;
}
