namespace PawBrawl.UI.Lighting;

/// <summary>Coloured edges over the whole picture.</summary>
public enum EFullScreenPRF { SideFadeVignette, CrunchTimeVignette, Count }
