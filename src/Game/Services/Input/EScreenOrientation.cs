namespace PawBrawl.Services.Input;

/// <summary>Which way the picture is shown.</summary>
public enum EScreenOrientation { Unknown, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight, AutoRotation }
