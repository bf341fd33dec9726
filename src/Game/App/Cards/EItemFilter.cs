namespace PawBrawl.App.Cards;

/// <summary>Which things of the catalog are shown.</summary>
public enum EItemFilter { All, Owned, Locked }
