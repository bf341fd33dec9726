using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Netplay;
using PawBrawl.Online.Analytics;

namespace PawBrawl.Match.Units;

/// <summary>Takes what the host counts about a player to the player's own program, which reports it.</summary>
public sealed partial class AnalyticsNetworker : TQNetworker
{
    /// <summary>Places travel in thousandths.</summary>
    const double c_PlaceStep = 0.001;

    static readonly List<Action> s_DelayedStartDuration = [];

    /// <summary>Something has been timed in this run; before that there is nothing to end.</summary>
    static bool m_HasStarted;

    public static AnalyticsNetworker? Instance { get; private set; }

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_LogCount(string playerUID, EUnitType unit, ECountType type, int quantity, Vector2 where);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_LogWeapon(string playerUID, EWeapon weapon, Vector2 where);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_LogWeaponDamage(string playerUID, EWeapon weapon, int damage);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_LogUltimate(string playerUID, Vector2 where);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_StartDuration(string playerUID, EUnitType unit, EDurationType type);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_EndDuration(string playerUID, EUnitType unit, EDurationType type);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_AbortDuration(string playerUID, EUnitType unit, EDurationType type);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_AddDuration(string playerUID, EUnitType unit, EDurationType type, double duration);

    // All are for the host. The player is the avatar whom it concerns, for a buddy its master; for units without one nothing is told.
    public static void LogCount(VoduzNetworker? player, EUnitType unit, ECountType type, int quantity, Vector3 where)
    {
        if (IsHere(player)) ReceiveLogCount(player!.UID, unit, type, quantity, where.XZ());
        else Of(player).Live()?.RPC_LogCount(player!.UID, unit, type, quantity, OnGround(where));
    }

    public static void LogWeapon(VoduzNetworker? player, EWeapon weapon, Vector3 where)
    {
        if (IsHere(player)) ReceiveLogWeapon(player!.UID, weapon, where.XZ());
        else Of(player).Live()?.RPC_LogWeapon(player!.UID, weapon, OnGround(where));
    }

    public static void LogWeaponDamage(VoduzNetworker? player, EWeapon weapon, int damage)
    {
        if (IsHere(player)) ReceiveLogWeaponDamage(player!.UID, weapon, damage);
        else Of(player).Live()?.RPC_LogWeaponDamage(player!.UID, weapon, damage);
    }

    public static void LogUltimate(VoduzNetworker? player, Vector3 where)
    {
        if (IsHere(player)) ReceiveLogUltimate(player!.UID, where.XZ());
        else Of(player).Live()?.RPC_LogUltimate(player!.UID, OnGround(where));
    }

    public static void StartDuration(VoduzNetworker? player, EUnitType unit, EDurationType type)
    {
        if (Instance != null && player != null) m_HasStarted = true;
        if (IsHere(player)) ReceiveStartDuration(player!.UID, unit, type);
        else Of(player).Live()?.RPC_StartDuration(player!.UID, unit, type);
    }

    public static void EndDuration(VoduzNetworker? player, EUnitType unit, EDurationType type)
    {
        if (!m_HasStarted) return;
        if (IsHere(player)) ReceiveEndDuration(player!.UID, unit, type);
        else Of(player).Live()?.RPC_EndDuration(player!.UID, unit, type);
    }

    public static void AbortDuration(VoduzNetworker? player, EUnitType unit, EDurationType type)
    {
        if (!m_HasStarted) return;
        if (IsHere(player)) ReceiveAbortDuration(player!.UID, unit, type);
        else Of(player).Live()?.RPC_AbortDuration(player!.UID, unit, type);
    }

    public static void AddDuration(VoduzNetworker? player, EUnitType unit, EDurationType type, double seconds)
    {
        if (!m_HasStarted) return;
        if (IsHere(player)) ReceiveAddDuration(player!.UID, unit, type, seconds);
        else Of(player).Live()?.RPC_AddDuration(player!.UID, unit, type, seconds);
    }

    /// <summary>The avatar of that id is the one of the player at this program.</summary>
    public static bool IsForMe(string uid) => VoduzNetworker.IsMainPlayerSet && VoduzNetworker.MainPlayer.UID == uid;

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        Instance = this;
    }

    /// <summary>A host who plays along needs no call.</summary>
    static bool IsHere(VoduzNetworker? player) => Instance != null && player != null && player.IsLocalPlayer;

    /// <summary>None when there is nothing to tell, or nobody to tell it: bots keep no reports.</summary>
    static AnalyticsNetworker? Of(VoduzNetworker? player) =>
        player != null && player.InNetworkPipeline && player.Seat is not { IsBot: true } ? Instance : null;

    static Vector2 OnGround(Vector3 where) => new(ToStep(where.X), ToStep(where.Z));
    static float ToStep(float v) => (float)(Math.Round(v / c_PlaceStep, MidpointRounding.AwayFromZero) * c_PlaceStep);

    static AmplitudeAnalytics? ReportsOf(string playerUID) => IsForMe(playerUID) ? AmplitudeAnalytics.Instance : null;

    static void ReceiveLogCount(string playerUID, EUnitType unit, ECountType type, int quantity, Vector2 where) => ReportsOf(playerUID).Live()?.LogCount(unit, type, quantity, where.X, where.Y);
    static void ReceiveLogWeapon(string playerUID, EWeapon weapon, Vector2 where) => ReportsOf(playerUID).Live()?.LogWeaponCount(weapon, where.X, where.Y);
    static void ReceiveLogWeaponDamage(string playerUID, EWeapon weapon, int damage) => ReportsOf(playerUID).Live()?.LogWeaponDamageCount(weapon, damage);
    static void ReceiveLogUltimate(string playerUID, Vector2 where) => ReportsOf(playerUID).Live()?.LogUltimateCount(where.X, where.Y);
    static void ReceiveEndDuration(string playerUID, EUnitType unit, EDurationType type) => ReportsOf(playerUID).Live()?.EndDuration(unit, type);
    static void ReceiveAbortDuration(string playerUID, EUnitType unit, EDurationType type) => ReportsOf(playerUID).Live()?.AbortDuration(unit, type);
    static void ReceiveAddDuration(string playerUID, EUnitType unit, EDurationType type, double duration) => ReportsOf(playerUID).Live()?.AddDuration(unit, type, duration);

    /// <summary>What begins before the match counts from its start.</summary>
    static void ReceiveStartDuration(string playerUID, EUnitType unit, EDurationType type)
    {
        if (ReportsOf(playerUID) is not { } reports) return;
        if (MatchCourse.IsGameStarted)
        {
            reports.StartDuration(unit, type);
            return;
        }
        if (s_DelayedStartDuration.Count == 0) MatchCourse.OnGameStart += LaunchDelayedStartDuration;
        s_DelayedStartDuration.Add(() => reports.StartDuration(unit, type));
    }

    static void LaunchDelayedStartDuration()
    {
        MatchCourse.OnGameStart -= LaunchDelayedStartDuration;
        foreach (var start in s_DelayedStartDuration) start();
        s_DelayedStartDuration.Clear();
    }
}
