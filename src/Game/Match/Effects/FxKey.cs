namespace PawBrawl.FX.Manager;

/// <summary>Names a lasting effect.</summary>
/// <param name="FamilyID">The networked object that it belongs to and ends with.</param>
public readonly record struct FxKey(string FamilyID, string FXId);
