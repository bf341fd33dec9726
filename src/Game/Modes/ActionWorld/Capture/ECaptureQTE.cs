namespace PawBrawl.Modes.ActionWorld.Capture;

/// <summary>The games of skill by which a wild buddy is caught.</summary>
public enum ECaptureQTE { None = -1, TimingBar, TimingCircle, SwipeQTE, SurgeonQTE, TappingQTE, BuddyFinderQTE, Count }
