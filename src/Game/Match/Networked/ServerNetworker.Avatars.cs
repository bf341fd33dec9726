using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Match.Control;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Sparring;
using PawBrawl.Match.Tools;
using PawBrawl.Online.Analytics;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Networked;

/// <summary>Teams, and the avatars of all seats.</summary>
public sealed partial class ServerNetworker
{
    /// <summary>For a new seat: a colour of its own, or the smaller of the two teams.</summary>
    public static EPawBrawlTeam FindTeam()
    {
        if (GetGameMode() == EArenaGameMode.TeamVersus) return Taken(EPawBrawlTeam.Blue) < Taken(EPawBrawlTeam.Red) ? EPawBrawlTeam.Blue : EPawBrawlTeam.Red;
        for (var team = EPawBrawlTeam.Red; team <= EPawBrawlTeam.Black; team++)
            if (Taken(team) == 0) return team;
        return EPawBrawlTeam.None;

        static int Taken(EPawBrawlTeam team) => NetworkPlayerStatus.GetNetworkPlayerStatusFromTeam(team).Count;
    }

    /// <summary>For the host, once in a match.</summary>
    public void SpawnVoduzForAll()
    {
        if (!HasStateAuthority) return;
        var seats = NetworkPlayerStatus.GetAllNetworkPlayerStatus();
        for (int i = 0; i < seats.Length; i++)
        {
            bool isAlone = ArenaGameMode == EArenaGameMode.FreeForAll;
            int number = isAlone ? i + 1 : seats.Take(i + 1).Count(s => s.Team == seats[i].Team);
            var start = ArenaSpawner.GetRandomSpawn(isAlone ? EArenaSpawnType.FreeForAll : EArenaSpawnType.TeamVersus, seats[i].Team, number);
            SpawnVoduz(seats[i], start, i + 1);
        }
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
        if (GameRules.Current?.Gameplay is { } rules)
        {
            if (rules.PlayerLifeFactor > 0) avatar.Life = avatar.LifeMax = Math.Max(1, avatar.LifeMax * rules.PlayerLifeFactor);
            if (rules.NoHitHeal is { Activated: true } heal) avatar.HealWhenNotHit(heal.NoHitHealDuration, heal.NoHitHealPerSecond);
        }
        avatar.OnKilled += () =>
        {
            _ = new VoduzDeath(avatar);
            AnalyticsNetworker.LogCount(avatar, EUnitType.Avatar, ECountType.KOReceived, 1, avatar.LastAlivePosition);
        };
        if (seat.IsBot) OnAllPlayerReady += () => LetFightAlone(avatar);
        else avatar.OnPlayerDisconnected += () =>
        {
            seat.IsBot = true;
            LetFightAlone(avatar);
        };
    }

    static void LetFightAlone(VoduzNetworker avatar)
    {
        if (avatar != null) avatar.Object.GetOrAdd<SparringPartner>().GetsUp = false;
    }
}
