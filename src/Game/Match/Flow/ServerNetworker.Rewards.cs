using Newtonsoft.Json;
using PawBrawl.Match.Scoring;
using PawBrawl.Netplay;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Match.Flow;

/// <summary>What the services paid for the match.</summary>
public sealed partial class ServerNetworker
{
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_SendPlayerRewardsData([RpcTarget] PlayerRef target, string rewardsData);

    static void ReceiveSendPlayerRewardsData(string rewardsData)
    {
        try
        {
            EndGameRewardsManager.LastRewards = JsonConvert.DeserializeObject<PlayerRewardsData>(rewardsData) ?? throw new JsonException("The rewards are empty.");
            TQLog.Info("End game rewards received: " + rewardsData);
        }
        catch (JsonException e) { TQLog.Error(e); }
    }
}
