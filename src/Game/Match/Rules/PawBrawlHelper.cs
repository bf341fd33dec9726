using System.Numerics;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Physics;
using PawBrawl.Match.Fighters.Buddies.Invoking;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Tools;

namespace PawBrawl.Match.Rules;

/// <summary>Questions that many parts of a match ask.</summary>
public static class PawBrawlHelper
{
    const float c_Above = 100;
    const int c_TeamSkins = 6;

    public static bool IsBuddyBuddyClass(FriendlyID? buddy, EBuddyClass buddyClass) => GetBuddyClass(buddy) == buddyClass;
    public static EBuddyClass GetBuddyClass(FriendlyID? buddy) => BuddyStatsRSD.Look(buddy)?.Class ?? EBuddyClass.None;

    /// <summary>How many buddies of a class an avatar can call now. For the host.</summary>
    public static int BuddyOfClassAvailableInInvoker(VoduzNetworker avatar, EBuddyClass buddyClass)
    {
        int count = 0;
        for (var unit = EUnitType.Buddy1; unit <= EUnitType.Buddy3; unit++)
            if (avatar.BuddyInvokers.GetValueOrDefault(unit) is { CurrentState.StateEnum: EBuddyInvokerUIState.Invocation } invoker && IsBuddyBuddyClass(invoker.Buddy.IDBuddy, buddyClass)) count++;
        return count;
    }

    public static bool IsBuddyClassPossessed(VoduzNetworker avatar, EBuddyClass buddyClass) => BuddyOfClassAvailableInInvoker(avatar, buddyClass) > 0;

    /// <summary>The buddies that the player at this program has brought into the match. None outside of one.</summary>
    public static Dictionary<EUnitType, BuddySlot>? ConstructBuddiesTeamFromGameManager() =>
        PawBrawlGameManager.Instance.Live() != null ? NetworkPlayerStatus.GetLocalNetworkPlayerStatus().Live()?.GetBuddiesTeam() : null;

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

    /// <summary>Colours scarf, collar and weapon. Softer than the team's colour, which burns in the sun. All teams after Purple share its skin.</summary>
    public static Material? GetTeamSkin(EPawBrawlTeam team) =>
        PawBrawlRessourcesHelper.LoadVoduzSkinMaterial($"Avatar_P{Math.Clamp((int)team + 1, 1, c_TeamSkins)}");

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
