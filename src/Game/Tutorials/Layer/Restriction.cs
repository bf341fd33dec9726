namespace PawBrawl.Tutorials.Layer;

/// <summary>Something that the player cannot use for a while in the training level, or can use again.</summary>
public readonly record struct Restriction(bool IsRestricted, SceneObject? Target);
