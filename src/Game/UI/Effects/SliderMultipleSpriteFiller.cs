using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Effects;

public enum RoundOffMode { None, Integer, HalfInteger, Count }

/// <summary>A value as a row of stars or bars, one for each child. In each its "Filler" is filled.</summary>
public sealed class SliderMultipleSpriteFiller : TQBehaviour
{
    Image?[]? m_FillerChildren;

    int m_BarCount = 1;

    /// <summary>So much is filled at least, in bars.</summary>
    public float OffsetBar { get; set; } = 0.5f;

    public void SetValue(float value, float minimum, float maximum, RoundOffMode mode)
    {
        if (maximum > 0 && maximum != minimum) SetValue((value - minimum) / (maximum - minimum), mode);
    }

    public void SetValue(float ratio, RoundOffMode mode)
    {
        FindFillers();
        float bars = RoundOff(OffsetBar + Math.Clamp(ratio, 0, 1) * (m_BarCount - OffsetBar), mode);
        for (int i = 0; i < m_BarCount; i++)
            if (m_FillerChildren![i] is { } bar) bar.FillAmount = Math.Clamp(bars - i, 0, 1);
    }

    /// <summary>Halves go up from a quarter on; whole numbers take the even neighbour of a half.</summary>
    public float RoundOff(float value, RoundOffMode mode)
    {
        float over = value % 0.5f;
        if (mode == RoundOffMode.HalfInteger) value += over >= 0.25f ? 0.5f - over : -over;
        else if (mode == RoundOffMode.Integer) value = MathF.Round(value);
        return Math.Clamp(value, OffsetBar, m_BarCount);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindFillers();
    }

    void FindFillers()
    {
        m_FillerChildren ??= [.. Object.Children.Select(static bar => bar.Find("Filler")?.Get<Image>())];
        m_BarCount = m_FillerChildren.Length;
    }
}
