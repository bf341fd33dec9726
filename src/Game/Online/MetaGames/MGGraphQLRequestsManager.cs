using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Online.MetaGames;

/// <summary>What the lobby and the side games ask the services. The first one of a run stays the one that others call.</summary>
public class MGGraphQLRequestsManager : TQObject
{
    const string c_UnlockingPack = "Unlocking Developer Pack. This may take some time.";

    protected MGRewardSource m_RewardSource;

    public delegate void RewardEarned(MGRewardSource rewardSource, List<InventoryItemData> rewards);

    /// <summary>A side game has given something.</summary>
    public static event RewardEarned? OnMGRewardEarned;

    public static MGGraphQLRequestsManager? Instance { get; private set; }

    protected static QueryContext? QueryContext => GraphQLManagerPawBrawl.Instance?.Query;
    protected static MutationContext? MutationContext => GraphQLManagerPawBrawl.Instance?.Mutation;
    protected static UserAuthInputData? SessionTicket => GraphQLManagerPawBrawl.UserAuthInputData;

    public override void Initialize()
    {
        base.Initialize();
        Instance ??= this;
    }

    /// <summary>Pays the wins of the day that were not paid yet. Nothing is called back when the services do not answer.</summary>
    public void MutationClaimDayWins(Action<WinsOfTheDayClaimData>? actionResponse)
    {
        if (SessionTicket.IsValid("Session ticket invalid. UserAuthData ")) SendClaimWinOfTheDays(SessionTicket!, actionResponse);
    }

    /// <summary>For developers: one of everything.</summary>
    public void MutationUnlockStarterPack(Action? callBack)
    {
        if (SessionTicket.IsValid("Session ticket invalid. UserAuthData ")) SendUnlockStarterPack(SessionTicket!, callBack);
    }

    protected void AnnounceRewards(List<InventoryItemData> rewards) => OnMGRewardEarned?.Invoke(m_RewardSource, rewards);

    static async void SendClaimWinOfTheDays(UserAuthInputData ticket, Action<WinsOfTheDayClaimData>? actionResponse)
    {
        string player = ClientPlayFabManager.PlayFabId;
        try
        {
            var wins = await MutationContext!.BattleClaimWinsOfTheDay(ticket).IncludeAll(true).ToItem();
            RequestFault.ThrowIfForAnother(player);
            if (wins.IsValid("WinsOfTheDayClaimData")) actionResponse?.Invoke(wins!);
        }
        // He has signed in anew meanwhile, and asks again.
        catch (Exception e) when (e is OperationCanceledException || RequestFault.IsReplaced(e) || RequestFault.IsSignedOut(e)) { TQLog.Info("Wins of the day: " + e.Message); }
        catch (Exception e) { TQLog.Error("Exception BattleClaimWinsOfTheDay. " + RequestFault.Describe(e)); }
    }

    static async void SendUnlockStarterPack(UserAuthInputData ticket, Action? callBack)
    {
        LoadingScreen.Instance.Show(c_UnlockingPack);
        try
        {
            if (!await MutationContext!.MetagameUnlockDeveloperPack(ticket).ToItem()) TQLog.Error("MetagameUnlockStarterPack failed");
            else
            {
                if (ClientPlayFabManager.ReadOnlyUserData is { } data) data.IsMGStarterPackUnlocked = true;
                callBack?.Invoke();
            }
        }
        catch (Exception e) { TQLog.Error(RequestFault.Describe(e)); }
        finally { LoadingScreen.Instance.Hide(); }
    }
}
