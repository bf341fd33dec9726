using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Netplay;
using PawBrawl.Online.Analytics;

namespace PawBrawl.Match.Networked;

/// <summary>
/// Takes what the host counts about a player to the player's own program, which reports it. Reports do not leave the program
/// yet: they are lines of the log's channel "Analytics".
/// </summary>
public sealed partial class AnalyticsNetworker : TQNetworker
{
    const string c_Channel = "Analytics";

    public static AnalyticsNetworker? Instance { get; private set; }

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_LogCount(string playerUID, EUnitType unit, ECountType type, int quantity, Vector2 where);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_LogWeapon(string playerUID, EWeapon weapon, Vector2 where);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_LogUltimate(string playerUID, Vector2 where);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_StartDuration(string playerUID, EUnitType unit, EDurationType type);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_EndDuration(string playerUID, EUnitType unit, EDurationType type);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_AbortDuration(string playerUID, EUnitType unit, EDurationType type);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_AddDuration(string playerUID, EUnitType unit, EDurationType type, double duration);

    // All are for the host. The player is the avatar whom it concerns, for a buddy its master.
    public static void LogCount(VoduzNetworker? player, EUnitType unit, ECountType type, int quantity, Vector3 where) => Of(player).Live()?.RPC_LogCount(player!.UID, unit, type, quantity, where.XZ());
    public static void LogWeapon(VoduzNetworker? player, EWeapon weapon, Vector3 where) => Of(player).Live()?.RPC_LogWeapon(player!.UID, weapon, where.XZ());
    public static void LogUltimate(VoduzNetworker? player, Vector3 where) => Of(player).Live()?.RPC_LogUltimate(player!.UID, where.XZ());
    public static void StartDuration(VoduzNetworker? player, EUnitType unit, EDurationType type) => Of(player).Live()?.RPC_StartDuration(player!.UID, unit, type);
    public static void EndDuration(VoduzNetworker? player, EUnitType unit, EDurationType type) => Of(player).Live()?.RPC_EndDuration(player!.UID, unit, type);
    public static void AbortDuration(VoduzNetworker? player, EUnitType unit, EDurationType type) => Of(player).Live()?.RPC_AbortDuration(player!.UID, unit, type);
    public static void AddDuration(VoduzNetworker? player, EUnitType unit, EDurationType type, double seconds) => Of(player).Live()?.RPC_AddDuration(player!.UID, unit, type, seconds);

    /// <summary>The avatar of that id is the one of the player at this program.</summary>
    public static bool IsForMe(string uid) => VoduzNetworker.IsMainPlayerSet && VoduzNetworker.MainPlayer.UID == uid;

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        Instance = this;
    }

    /// <summary>None when there is nothing to tell, or nobody to tell it.</summary>
    static AnalyticsNetworker? Of(VoduzNetworker? player) => player != null && player.InNetworkPipeline ? Instance : null;

    static void ReceiveLogCount(string playerUID, EUnitType unit, ECountType type, int quantity, Vector2 where) => Report(playerUID, $"{unit} {type} +{quantity} at {where}");
    static void ReceiveLogWeapon(string playerUID, EWeapon weapon, Vector2 where) => Report(playerUID, $"{weapon} used at {where}");
    static void ReceiveLogUltimate(string playerUID, Vector2 where) => Report(playerUID, $"Ultimate used at {where}");
    static void ReceiveStartDuration(string playerUID, EUnitType unit, EDurationType type) => Report(playerUID, $"{unit} {type} begins");
    static void ReceiveEndDuration(string playerUID, EUnitType unit, EDurationType type) => Report(playerUID, $"{unit} {type} ends");
    static void ReceiveAbortDuration(string playerUID, EUnitType unit, EDurationType type) => Report(playerUID, $"{unit} {type} does not count");
    static void ReceiveAddDuration(string playerUID, EUnitType unit, EDurationType type, double duration) => Report(playerUID, $"{unit} {type} +{duration} s");

    static void Report(string playerUID, FormattableString what)
    {
        if (IsForMe(playerUID) && TQLog.CanLog(c_Channel)) TQLog.Log(c_Channel, FormattableString.Invariant(what));
    }
}
