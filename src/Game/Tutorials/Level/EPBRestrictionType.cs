namespace PawBrawl.Tutorials.Level;

/// <summary>Controls that a lesson can keep from the player until he needs them.</summary>
public enum EPBRestrictionType { None = -1, Movement, VoduzMainAttackAction, VoduzUltimateAction, InvokeBuddy1, InvokeBuddy2, InvokeBuddy3, CommsWheel, Count }
