using MetaGames.VivuvevIvovaruva;
using Newtonsoft.Json;
using PawBrawl.Online.Analytics;
using PawBrawl.Online.Session;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Online.MetaGames;

/// <summary>What the buddies' adventure asks the services. The first one of a run stays the one that others call.</summary>
public sealed class MGGraphQLAdventureRequestManager : MGGraphQLRequestsManager
{
    /// <summary>The adventure in reports.</summary>
    public const string c_Name = "Vevar Oradozido";

    bool m_HasProgress;

    public static new MGGraphQLAdventureRequestManager? Instance { get; private set; }

    /// <summary>The last answer.</summary>
    public AdventureAdvancementData? Advancement { get; private set; }

    public override void Initialize()
    {
        base.Initialize();
        Instance ??= this;
        m_RewardSource = MGRewardSource.BuddyAdventure;
    }

    /// <summary>Whether the last advancement has moved the player.</summary>
    public bool HasProgress()
    {
        TQLog.Log("HasProgress: " + m_HasProgress);
        return m_HasProgress;
    }

    /// <summary>Moves the player as far as he has earned it. False when there was no answer that could be used.</summary>
    public async Task<bool> MutationAdvancementData() => SessionTicket.IsValid("Session ticket invalid. UserAuthData ") && await SendAdvancementDataMutation();

    public async Task<bool> SendAdvancementDataMutation()
    {
        try
        {
            var data = await MutationContext!.AdventureAdvanceStep(SessionTicket!).IncludeAll(true).ToItem();
            Advancement = data;
            m_HasProgress = data != null && (data.PreviousCycle < data.Cycle || data.PreviousCycle == data.Cycle && data.PreviousStep < data.Step);
            TQLog.Log("SendAdvancementDataMutation: " + JsonConvert.SerializeObject(data));
            Server.ReceiveAdvancementData(data);
            if (data == null) return false;
            AmplitudeAnalytics.Instance.SendMetagameLevelCompleted(c_Name, data.Step!.Value.ToString(System.Globalization.CultureInfo.InvariantCulture));
            if (m_HasProgress) AnnounceRewards(data.Rewards ?? []);
            return true;
        }
        catch (Exception e)
        {
            TQLog.Error("Exception SendAdvanceStepMutation. " + RequestFault.Describe(e));
            return false;
        }
    }

    /// <summary>Asks what lies on the tiles of the present cycle.</summary>
    /// <param name="onDone">None when there was no answer that could be used.</param>
    public void QueryGetCycleRewards(Action<AdventureCycleRewardsData?> onDone)
    {
        if (SessionTicket.IsValid("Session ticket invalid. UserAuthData ")) SendGetCycleRewards(onDone);
        else onDone(null);
    }

    static async void SendGetCycleRewards(Action<AdventureCycleRewardsData?> onDone)
    {
        AdventureCycleRewardsData? data = null;
        try
        {
            data = await QueryContext!.AdventureGetAllCycleRewards(SessionTicket!).IncludeAll(true).ToItem();
            TQLog.Log("SendGetCycleRewards: " + JsonConvert.SerializeObject(data));
            Server.SetCycleRewardsData(data);
        }
        catch (Exception e)
        {
            data = null;
            TQLog.Error("Exception SendGetCycleRewards. " + RequestFault.Describe(e));
        }
        onDone(data);
    }
}
