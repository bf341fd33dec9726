namespace PawBrawl.Tutorials.Layer;

public enum EPBObjectiveType { None = -1, ReachMarker, ClickMainAttack, CollectCrystal, KnockoutBot, Count }

/// <summary>What the player has to do in the training level, and with what.</summary>
public readonly record struct Objective(EPBObjectiveType ObjectiveType, object? ObjectiveTarget);
