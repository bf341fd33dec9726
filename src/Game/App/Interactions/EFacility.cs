namespace PawBrawl.App.Interactions;

/// <summary>Buildings that can be entered.</summary>
public enum EFacility { none = -1, RestStop, count }
