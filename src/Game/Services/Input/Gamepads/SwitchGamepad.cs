namespace PawBrawl.Services.Input;

/// <summary>The pad of a console that this program does not run on: nothing on it is ever pressed. Waits for its first user.</summary>
public sealed class SwitchGamepad : GamepadComponent;
