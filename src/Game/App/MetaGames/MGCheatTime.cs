using PawBrawl.Engine.Interface;
using PawBrawl.Online.MetaGames;

namespace PawBrawl.App.MetaGames;

/// <summary>For developers: how fast the side games' clock runs.</summary>
public sealed class MGCheatTime : TQBehaviour
{
    static readonly float[] c_TimeScaleValues = [1, 5, 20, 100, 1000, 5000, 10000, 25000];

    Text m_Text = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_Text, "TimeScaleText");
        if (!FindComponent(out Slider slider, "TimeScaleSlider")) return;
        if (Array.IndexOf(c_TimeScaleValues, MGDate.TimeSpeed) is >= 0 and var now) slider.Value = now / (c_TimeScaleValues.Length - 1f);
        slider.Changed += SetSpeed;
    }

    void SetSpeed(float value)
    {
        float speed = c_TimeScaleValues[(int)MathF.Round(value * (c_TimeScaleValues.Length - 1))];
        MGDate.SetSpeedFactor(speed);
        if (m_Text != null) m_Text.Value = "Speed x" + speed.ToString(DisplayHelper.CurrentCultureInfo);
    }
}
