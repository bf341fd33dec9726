using System.Numerics;
using PawBrawl.Data.Sheets.General;

namespace PawBrawl.Modes.ActionWorld.Exploration;

/// <summary>Where the player stood in the exploration world when a card battle began.</summary>
public sealed record AWTempSave(Vector3 VoduzPosition, Quaternion VoduzRotation, EGameScene GameScene);
