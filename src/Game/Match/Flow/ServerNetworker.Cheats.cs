using PawBrawl.Backend.Client;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Seats;
using PawBrawl.Netplay;
using PawBrawl.Online.Matchmaking;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Match.Flow;

/// <summary>What developers ask the host to do.</summary>
public sealed partial class ServerNetworker
{
    [Rpc(ENetworkRole.All, ENetworkRole.StateAuthority)] public partial void RPC_CheatCode(string cheatCode);

    /// <summary>Only where nobody earns anything by it.</summary>
    static void ReceiveCheatCode(string cheatCode, RpcInfo info)
    {
        if (TQSettings.Instance is not { Environment: not EBuildVersionEnvironment.Production } || ServerSettings.ApplyBattleSettle) return;
        if (VoduzNetworker.GetPlayerFromRef(info.Source) is not { } player) return;
        TQLog.Info($"{player.ShownName} ({player.NetworkPlayerStatus.Live()?.PlayFabID}) - apply cheatcode: {cheatCode}");
        PBCheatCodeManager.AddAll();
        PBCheatCodeManager.TryExecuteCheatCode(cheatCode, info.Source);
    }
}
