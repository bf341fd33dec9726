using PawBrawl.Match.Hud.Devices;

namespace PawBrawl.Modes.ActionWorld.Capture.Hud;

/// <summary>Shows what to do in the words of the device in use: of the parts "Touch", "Keys" and "Pad" one is seen.</summary>
public sealed class DevicePrompt : TQBehaviour
{
    DeviceWatch m_Device = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Device = Object.GetAbove<DeviceWatch>() ?? Object.Add<DeviceWatch>();
        m_Device.Changed += Show;
        Show(m_Device.Current);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (m_Device != null) m_Device.Changed -= Show;
    }

    void Show(EControlDevice device)
    {
        foreach (var kind in Enum.GetValues<EControlDevice>()) Object.Find(kind.ToString())?.SetActive(kind == device);
    }
}
