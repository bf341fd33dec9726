namespace PawBrawl.Services.Screens;

/// <summary>Keeps a button out of the pad's reach.</summary>
public sealed class IgnoreGamepadNavigator : Component;
