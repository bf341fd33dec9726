namespace PawBrawl.Tutorials.Layer;

/// <summary>The buddy that a speech is about, each with a picture of that name.</summary>
public enum EBuddyToShow { None = -1, Ridev, Vuzizo, Reduruza, Fluffkin, Count }
