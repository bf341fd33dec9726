namespace PawBrawl.App.MetaGames;

/// <summary>Through this the parts of the buddies' adventure tell each other, and its lessons, what happens. Whoever listens has to leave with his scene.</summary>
public static class VivuvevIvovaruvaEventHandlers
{
    public static event Action? OnShowBuddyAdventureNextStepsOverlayEvent;
    public static event Action? OnHideBuddyAdventureNextStepsOverlayEvent;

    /// <summary>The figure begins to walk, or has arrived: true.</summary>
    public static event Action<bool>? OnTriggerBuddyAdventureAnimationEvent;

    /// <summary>The gift of a tile has been shown.</summary>
    public static event Action? OnTriggerBuddyAdventureCloseRewardPopup;

    /// <summary>The figure has taken off for a way that is too long to walk.</summary>
    public static event Action? OnTriggerAvatarFastForwardAnimEnded;

    public static void ShowBuddyAdventureNextStepsOverlay() => OnShowBuddyAdventureNextStepsOverlayEvent?.Invoke();
    public static void HideBuddyAdventureNextStepsOverlay() => OnHideBuddyAdventureNextStepsOverlayEvent?.Invoke();
    public static void TriggeredBuddyAdventureAnimation(bool isEndAnimation) => OnTriggerBuddyAdventureAnimationEvent?.Invoke(isEndAnimation);
    public static void TriggerBuddyAdventureCloseRewardPopUp() => OnTriggerBuddyAdventureCloseRewardPopup?.Invoke();
    public static void TriggerAvatarPreFastForwardAnimationEnded() => OnTriggerAvatarFastForwardAnimEnded?.Invoke();
}
