namespace PawBrawl.Services.Screens;

/// <summary>Keys and pads reach this button, but never begin there: it leads away from a screen that has just opened.</summary>
public sealed class NoGamepadStart : Component;
