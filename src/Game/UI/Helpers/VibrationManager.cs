using PawBrawl.Data.Saves;

namespace PawBrawl.UI.Helpers;

/// <summary>Shakes the device the player holds, unless the player does not want it.</summary>
public static class VibrationManager
{
    /// <summary>What a device that can do it sets; desktops have none.</summary>
    public static Action? Device { get; set; }

    public static void Vibrate()
    {
        if (!MainSave.NoVibration) Device?.Invoke();
    }
}
