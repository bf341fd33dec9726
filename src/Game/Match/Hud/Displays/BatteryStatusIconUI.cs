using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Interface;
using PawBrawl.Services.Battery;

namespace PawBrawl.Match.Hud.Displays;

/// <summary>How full the device's battery is; full where that is not known.</summary>
public sealed class BatteryStatusIconUI : StatusIconUI
{
    [Setting] Gradient m_GradientColor;
    Image m_BatteryFillImg = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_BatteryFillImg, "BatteryFillImg");
    }

    protected override void OnUpdateStatusIcons()
    {
        if (m_BatteryFillImg == null) return;
        float level = DeviceBattery.Level is >= 0 and var known ? known : 1;
        m_BatteryFillImg.FillAmount = level;
        if (!m_GradientColor.IsEmpty) m_BatteryFillImg.Color = m_GradientColor.At(level);
    }
}
