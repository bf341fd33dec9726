using PawBrawl.App.Boot;
using PawBrawl.Engine.Input;
using PawBrawl.Services.Platform;

namespace PawBrawl.Modes.Overworld.Ship;

/// <summary>Which way the device faces, told a few times a second.</summary>
public sealed class CompasController : TQObject
{
    const float c_UpdateFreq = 0.3f, c_OffsetSpeed = 45;

    float m_Timer;

    /// <summary>Gets degrees from north over east.</summary>
    public event Action<float>? OnCompasChanged;

    /// <summary>Developers turn the device by it.</summary>
    public float Offset { get; set; }

    /// <summary>The device, or a developer, says where to look. Without, everybody looks where he likes.</summary>
    public bool HasHeading => DeviceLocation.TrueHeading != null || Offset != 0;

    public float Angle => (DeviceLocation.TrueHeading ?? 0) + Offset;

    public override void Update()
    {
        base.Update();
        m_Timer += World.Clock.Delta;
        if (m_Timer > c_UpdateFreq)
        {
            m_Timer = 0;
            OnCompasChanged?.Invoke(Angle);
        }
        if (Main.CanCheatGame()) HandleCheats(World.Get<InputDevices>());
    }

    void HandleCheats(InputDevices keys)
    {
        if (keys.IsHeld(EKey.RightArrow) || keys.IsHeld(EKey.E)) Offset += World.Clock.Delta * c_OffsetSpeed;
        if (keys.IsHeld(EKey.LeftArrow) || keys.IsHeld(EKey.Z)) Offset -= World.Clock.Delta * c_OffsetSpeed;
    }
}
