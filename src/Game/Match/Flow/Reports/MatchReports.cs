using System.Numerics;
using PawBrawl.App.Flow;
using PawBrawl.Data.Creatures;
using PawBrawl.Match.Control;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Units;
using PawBrawl.Online.Analytics;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Session;

namespace PawBrawl.Match.Flow;

/// <summary>
/// Tells the reports what the player at this program does in a match, from its start to its end. What only the host knows reaches
/// them by the <see cref="AnalyticsNetworker"/>; how it ended is told by the results.
/// </summary>
public sealed class MatchReports : TQObject
{
    const float c_Moving = 0.01f, c_EachPlace = 3;
    const string c_TutorialBot = "FTUE bot";

    bool m_IsActive;
    double m_NextPlace;

    /// <summary>What the services think of the player; -1 when they have not told.</summary>
    static (float Mu, float Sigma) Skill => ClientPlayFabManager.ReadOnlyUserData?.PlayerSkill is { } skill ? (skill.Mu, skill.Sigma) : (-1, -1);

    static AmplitudeAnalytics Reports => AmplitudeAnalytics.Instance;

    public override void Initialize()
    {
        base.Initialize();
        AmplitudeAnalytics.MatchPing = static () => ServerNetworker.Instance.Live()?.Ping ?? 0;
        PBPlayAppState.OnGameStart += Start;
    }

    public override void Shutdown()
    {
        AmplitudeAnalytics.MatchPing = null;
        PBPlayAppState.OnGameStart -= Start;
        base.Shutdown();
    }

    public override void Update()
    {
        base.Update();
        if (PBPlayAppState.Instance is not { IsGameStarted: true } match || !VoduzNetworker.IsMainPlayerSet) return;
        Follow(VoduzNetworker.MainPlayer, EPBPlaySubState.Battlefield.Equals(match.StateMachine?.TopStateReference) && !match.IsGameOver);
    }

    /// <summary>On every peer, for each blow that hurt somebody.</summary>
    public static void TellDamage(UnitNetworker target, int damage, UnitNetworker? attacker, EDamageSource source)
    {
        if (!IsTold) return;
        var (x, y) = Ground(target.LastAlivePosition);
        if (IsMine(target)) Reports.LogCount(target.Unit, ECountType.DamageReceived, damage, x, y);
        if (attacker == null || !IsMine(attacker)) return;
        if (WeaponOf(source) is { } weapon) Reports.LogWeaponDamageCount(weapon, damage);
        Reports.LogCount(attacker.Unit, ECountType.DamageDealt, damage, x, y);
    }

    /// <summary>On every peer, for each knock-out that was somebody's doing.</summary>
    /// <param name="victim">The avatar that was hit or whose unit it was; none for units without a master.</param>
    public static void TellKill(UnitNetworker killer, VoduzNetworker? victim, EUnitType unit, EDamageSource source)
    {
        if (!IsTold) return;
        if (IsMine(killer))
        {
            var (x, y) = Ground(killer.Object.Position);
            Reports.LogCount(killer.Unit, ECountType.KODealt, 1, x, y);
            if (WeaponOf(source) is { } weapon) Reports.LogWeaponKOCount(weapon);
            if (unit == EUnitType.Avatar && victim != null) Reports.LogKill(NameOf(victim));
        }
        if (unit == EUnitType.Avatar && victim != null && victim.IsLocalPlayer) Reports.LogKilledBy(NameOf(killer));
    }

    /// <summary>Sparring is no match.</summary>
    static bool IsTold => VoduzNetworker.IsMainPlayerSet && PBPlayAppState.Instance is { IsGameStarted: true };

    static bool IsMine(UnitNetworker unit) => unit.VoduzMaster is { } master && master.IsLocalPlayer;
    static (float X, float Y) Ground(Vector3 place) => (place.X, place.Z);
    static EWeapon? WeaponOf(EDamageSource source) => source is >= EDamageSource.VoduzMelee and <= EDamageSource.VoduzUltimate ? (EWeapon)source : null;

    static string NameOf(UnitNetworker unit) =>
        unit.VoduzMaster.Live() is not { } master ? unit.Character.ToString()
        : PBFTUEManager.FTUEEnabled ? c_TutorialBot
        : master.NetworkPlayerStatus.Live()?.Identification ?? "";

    /// <summary>How long he steers, and where he is.</summary>
    void Follow(VoduzNetworker player, bool fights)
    {
        bool isActive = fights && PlayerControls.Move.Length() > c_Moving;
        if (isActive && !m_IsActive) Reports.StartDuration(EUnitType.Avatar, EDurationType.PlayerActive);
        if (!isActive && m_IsActive) Reports.EndDuration(EUnitType.Avatar, EDurationType.PlayerActive);
        m_IsActive = isActive;
        if (!fights || World.Clock.RealTime < m_NextPlace) return;
        m_NextPlace = World.Clock.RealTime + c_EachPlace;
        var (x, y) = Ground(player.Object.Position);
        Reports.LogPlayerLocationHeatmap(x, y);
    }

    static void Start()
    {
        // The lesson is no match. Who follows a friend into one before his lessons is told of like all others.
        if (!VoduzNetworker.IsMainPlayerSet || ServerNetworker.Instance.Live() is not { } match || PBFTUEManager.FTUELevelTutorialEnabled && match.Map == EPawBrawlMap.LDFTUE) return;
        var player = VoduzNetworker.MainPlayer;
        if (player.NetworkPlayerStatus.Live() is not { } seat) return;
        var line = LineUp.Of(match);
        Reports.SendGameStarted(MatchmakingData.RoomName ?? "", line.Players, line.Teams, match.Map, EMatchmakingRange.Phase1, line.MatchType, line.Bots1, MatchmakingData.GameTime, line.Bots2,
            (int)player.Team);
        foreach (var (unit, buddy) in seat.GetBuddiesTeam()) Reports.LogBuddyInfo(unit, buddy.IDBuddy, string.IsNullOrEmpty(buddy.IDSkin) ? buddy.IDBuddy : buddy.IDSkin);
        Reports.LogWeaponInfo(EWeapon.Melee, nameof(EWeapon.Melee));
        Reports.LogWeaponInfo(EWeapon.Weapon1, seat.Weapon);
        Reports.LogUltimateInfo(seat.Ultimate);
        var (mu, sigma) = Skill;
        Reports.LogPreRankingScore(mu, sigma);
    }

    /// <summary>Who fights. With more than two teams, all bots count as the first one's.</summary>
    sealed record LineUp(int Players, int Teams, int Bots1, int Bots2, string MatchType)
    {
        public static LineUp Of(ServerNetworker match)
        {
            var seats = NetworkPlayerStatus.GetAllNetworkPlayerStatus();
            int teams = seats.Select(static seat => seat.Team).Distinct().Count();
            var bots = seats.Where(static seat => seat.IsBot).ToList();
            return new(seats.Length, teams, teams > 2 ? bots.Count : bots.Count(static bot => bot.Team == EPawBrawlTeam.Red), teams > 2 ? 0 : bots.Count(static bot => bot.Team == EPawBrawlTeam.Blue),
                GetMatchType(match, seats.Length, teams));
        }

        static string GetMatchType(ServerNetworker match, int players, int teams) =>
            match.Map == EPawBrawlMap.LDFTUE ? "FTUE"
            : PBFTUEManager.FTUEBotGameEnabled ? PBFTUEManager.IsFirstGameVSBot ? "UltimateTutorial" : match.ArenaGameMode == EArenaGameMode.FreeForAll ? "GameVsBot-FFA" : "GameVsBot-2V2"
            : players == 1 ? "SOLO"
            : teams > 2 ? "FFA"
            : $"{players / 2}V{players / 2}";
    }
}
