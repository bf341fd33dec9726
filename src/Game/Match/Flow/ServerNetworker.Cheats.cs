using PawBrawl.Backend.Client;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;
using PawBrawl.Online.Matchmaking;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Match.Flow;

/// <summary>What developers ask the host to do.</summary>
public sealed partial class ServerNetworker
{
    [Rpc(ENetworkRole.All, ENetworkRole.StateAuthority)] public partial void RPC_CheatCode(string cheatCode);

    internal static bool IsProduction => TQSettings.Instance is not { Environment: not EBuildVersionEnvironment.Production };

    /// <summary>Developers may have their way among themselves: not where somebody earns something, nor where the services have sent the players.</summary>
    internal static bool AllowsTricks => !IsProduction && !ServerSettings.ApplyBattleSettle && !ServerSettings.UseSessionCookie;

    static void ReceiveCheatCode(string cheatCode, RpcInfo info)
    {
        if (!AllowsTricks || VoduzNetworker.GetPlayerFromRef(info.Source) is not { } player) return;
        TQLog.Info($"{player.ShownName} ({player.NetworkPlayerStatus.Live()?.PlayFabID}) - apply cheatcode: {cheatCode}");
        PBCheatCodeManager.AddAll();
        PBCheatCodeManager.TryExecuteCheatCode(cheatCode, info.Source);
    }
}
