using System.Numerics;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Engine.Physics;

namespace PawBrawl.Match.Rules;

/// <summary>Questions that many parts of a match ask.</summary>
public static class PawBrawlHelper
{
    const float c_Above = 100;

    public static bool IsBuddyBuddyClass(FriendlyID? buddy, EBuddyClass buddyClass) => GetBuddyClass(buddy) == buddyClass;
    public static EBuddyClass GetBuddyClass(FriendlyID? buddy) => BuddyStatsRSD.Look(buddy)?.Class ?? EBuddyClass.None;

    public static Color GetTeamColor(EPawBrawlTeam team) => team switch
    {
        EPawBrawlTeam.None => new(0.5f, 0.5f, 0.5f),
        EPawBrawlTeam.Red => new(1, 0, 0),
        EPawBrawlTeam.Blue => new(0, 0, 1),
        EPawBrawlTeam.Orange => new(1, 0.6f, 0),
        EPawBrawlTeam.Green => new(0.1f, 0.7f, 0.7f),
        EPawBrawlTeam.Yellow => new(1, 0.92156863f, 0.015686275f),
        EPawBrawlTeam.Purple => new(0.76f, 0.25f, 0.8f),
        EPawBrawlTeam.White => new(0.8f, 0.8f, 0.8f),
        EPawBrawlTeam.Black => Color.Black,
        _ => Color.White,
    };

    /// <summary>Puts a place onto the ground below or above it. False where nothing may stand, or where there is no ground.</summary>
    public static bool GetGroundedPosition(ref Vector3 position)
    {
        var physics = World.Get<PhysicsWorld>();
        var from = position + Vector3.UnitY * c_Above;
        if (physics.Ray(from, -Vector3.UnitY, 2 * c_Above, World.Layers.Mask("SpawnObstacles"), out _)) return false;
        if (!physics.Ray(from, -Vector3.UnitY, 2 * c_Above, World.Layers.Mask("Ground"), out var ground)) return false;
        position = ground.Point;
        return true;
    }
}
