namespace PawBrawl.Modes.ActionWorld.Exploration;

/// <summary>What the player does in the exploration world.</summary>
public enum EActionWorldSubState { Exploration, Capture, Facility }
