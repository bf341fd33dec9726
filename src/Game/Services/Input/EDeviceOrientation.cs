namespace PawBrawl.Services.Input;

/// <summary>How the player holds the device. Desktops always lie as their screen does.</summary>
public enum EDeviceOrientation { Unknown, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight, FaceUp, FaceDown }
