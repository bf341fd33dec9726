namespace PawBrawl.UI.Looks;

/// <summary>Coloured edges over the whole picture.</summary>
public enum EFullScreenPRF { SideFadeVignette, CrunchTimeVignette, Count }
