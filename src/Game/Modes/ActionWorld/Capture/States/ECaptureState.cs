namespace PawBrawl.Modes.ActionWorld.Capture.States;

/// <summary>What happens in a capture.</summary>
public enum ECaptureState { None = -1, VoduzCome, QTE, BuddyTouched, BuddyReact, BuddyDodge, BuddyMissed, BuddyCaptured, BuddyEscaped, BuddyAttack, Count }
