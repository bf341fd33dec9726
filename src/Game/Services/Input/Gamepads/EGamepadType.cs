namespace PawBrawl.Services.Input;

/// <summary>The kinds of pads, the keyboard among them.</summary>
public enum EGamepadType
{
    Generic, Keyboard, Switch, Count,
}
