using System.Numerics;

namespace PawBrawl.Match.Hud.Buttons;

/// <summary>What a player points with while he holds a button.</summary>
/// <param name="Place">Of the finger or the mouse, in pixels.</param>
/// <param name="IsKey">A key is held: the mouse is free to point at the floor itself.</param>
/// <param name="Stick">Of a pad that holds the button; it points instead of the place.</param>
public readonly record struct AimPointer(Vector2 Place, bool IsKey = false, Vector2? Stick = null);
