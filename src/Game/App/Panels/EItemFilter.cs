namespace PawBrawl.App.Panels;

/// <summary>Which things of the catalog are shown.</summary>
public enum EItemFilter { All, Owned, Locked }
