using System.Numerics;

namespace PawBrawl.Engine.Input;

public enum ETouchPhase { Began, Moved, Stationary, Ended, Canceled }

/// <summary>A finger on the screen in this frame. Places are pixels from the lower left corner.</summary>
public readonly record struct Finger(int Id, ETouchPhase Phase, Vector2 Position, Vector2 Delta, float DeltaTime, int TapCount);
