using System.Numerics;

namespace PawBrawl.App.Scenes;

/// <summary>Where the player stood in the exploration world when a card battle began.</summary>
public sealed record AWTempSave(Vector3 Position, Quaternion Rotation, EGameScene GameScene);
