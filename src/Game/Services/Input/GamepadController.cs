namespace PawBrawl.Services.Input;

/// <summary>Counts who keeps all pads and keys from reaching menus and match.</summary>
public sealed class GamepadController : TQObject
{
    static int s_LockLevel;

    public static event Action? OnInputLocked;
    public static event Action? OnInputUnlocked;

    public static bool Locked => s_LockLevel > 0;

    /// <summary>Locks nest: as many unlocks open it again.</summary>
    public static void Lock()
    {
        if (s_LockLevel++ == 0) OnInputLocked?.Invoke();
    }

    public static void Unlock()
    {
        if (s_LockLevel < 1)
        {
            TQLog.LogRed("Error", "GamepadController.Unlock() failed, wasn't locked");
            return;
        }
        if (--s_LockLevel == 0) OnInputUnlocked?.Invoke();
    }
}
