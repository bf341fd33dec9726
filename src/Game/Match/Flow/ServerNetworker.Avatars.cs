using System.Numerics;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Fighters.Abilities;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Summoning;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Flow;

/// <summary>The avatars of all seats.</summary>
public sealed partial class ServerNetworker
{
    int m_AvatarCount;

    /// <summary>For the host: the avatar of the next seat. All at once would hold up everybody's picture.</summary>
    /// <returns>False when all have theirs.</returns>
    public bool SpawnNextVoduz()
    {
        var seats = NetworkPlayerStatus.GetAllNetworkPlayerStatus();
        if (!HasStateAuthority || m_AvatarCount >= seats.Length) return false;
        var seat = seats[m_AvatarCount++];
        bool isAlone = ArenaGameMode == EArenaGameMode.FreeForAll;
        int number = isAlone ? m_AvatarCount : seats.Take(m_AvatarCount).Count(s => s.Team == seat.Team);
        var start = ArenaSpawner.GetRandomSpawn(isAlone ? EArenaSpawnType.FreeForAll : EArenaSpawnType.TeamVersus, seat.Team, number);
        SpawnVoduz(seat, start, m_AvatarCount);
        return true;
    }

    /// <summary>For the host: something that belongs to the player of an avatar. None for an avatar of another match.</summary>
    public NetworkObject? Spawn(SceneObject template, Vector3 position, VoduzNetworker inputPlayer)
    {
        if (!HasStateAuthority) TQLog.Error("ServerNetworker.Spawn is StateAuthority only");
        else if (!VoduzNetworker.Players.Contains(inputPlayer)) TQLog.Error("ServerNetworker.Spawn inputPlayer playerRef not found");
        else return Runner!.Spawn(template, position, input: inputPlayer.Network!.InputAuthority);
        return null;
    }

    void SpawnVoduz(NetworkPlayerStatus seat, Vector3 position, int number)
    {
        if (PawBrawlRessourcesHelper.LoadVoduz<SceneObject>("VoduzPB") is not { } template) return;
        var avatar = Runner!.Spawn(template, position, Angles.Facing(-position), seat.Network!.InputAuthority, (_, o) =>
        {
            var made = o.Get<VoduzNetworker>()!;
            made.ControllerPilot = seat.IsBot ? EPBControllerPilot.InputBot : EPBControllerPilot.InputPlayer;
            (made.UnitName, made.PlayerNumber, made.Team, made.Weapon, made.Ultimate) = (seat.PlayerName, number, seat.Team, seat.Weapon, seat.Ultimate);
        }).Get<VoduzNetworker>()!;
        avatar.InitializePerformanceTracker();
        avatar.SetBuddyTeams(seat.GetBuddiesTeam());
        if (GameRules.Current?.Gameplay is { } rules)
        {
            if (rules.PlayerLifeFactor > 0) avatar.Life = avatar.LifeMax = Math.Max(1, avatar.LifeMax * rules.PlayerLifeFactor);
            if (rules.NoHitHeal is { Activated: true } heal) avatar.HealWhenNotHit(heal.NoHitHealDuration, heal.NoHitHealPerSecond);
        }
    }
}
