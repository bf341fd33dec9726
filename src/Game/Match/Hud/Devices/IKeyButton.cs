namespace PawBrawl.Match.Hud.Devices;

/// <summary>A control on the screen for which a key or a pad's button can stand.</summary>
public interface IKeyButton
{
    /// <summary>It will do something as soon as another one is done: its key waits for that.</summary>
    bool IsBusy => false;

    /// <summary>False when it does nothing now; no other call follows then.</summary>
    bool PressKey();

    /// <summary>The key has been held for so long that its player wants to aim.</summary>
    void AimByKey();
    void ReleaseKey();

    /// <summary>Instead of the release.</summary>
    void CancelKey();
}
