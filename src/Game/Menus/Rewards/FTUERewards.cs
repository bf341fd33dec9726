using Newtonsoft.Json;
using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.Backend.Client;
using PawBrawl.Data.Items;
using PawBrawl.Data.Loadouts;
using PawBrawl.Online.Boot;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;
using Entry = PawBrawl.Online.Modules.FTUERewardsData;

namespace PawBrawl.Menus.Rewards;

/// <summary>A step of the tutorial whose reward the player is to get.</summary>
/// <param name="Step">As the services know it, such as "3.0".</param>
/// <param name="OnSucces">When the player has seen the reward.</param>
/// <param name="OnProcessingError">When the services refuse it. Not when they stay silent: the player is told then.</param>
public sealed record FTUEEarnRewardRequestData(FTUEType Type, string Step, Action? OnSucces = null, Action? OnProcessingError = null)
{
    /// <summary>For a part of the present step.</summary>
    public FTUEEarnRewardRequestData(FTUEType type, int subStep, Action? onSucces = null, Action? onProcessingError = null) :
        this(type, $"{(type == FTUEType.UI ? PBFTUEManager.CurrentStepUI : type == FTUEType.BotGame ? PBFTUEManager.CurrentBotGame : 0)}.{subStep}", onSucces, onProcessingError) { }
}

/// <summary>Fetches what the tutorial gives. The services give each reward once, however often it is asked for.</summary>
public static class FTUERewards
{
    const int c_MaxRequestToSend = 5;
    const float c_DelayBeforeRetry = 0.25f;
    const string c_CompleteKey = "FTUEStep_Complete", c_ErrorPopUp = "PawBrawl/Common/ErrorRewardFTUE";

    /// <summary>Asks up to six times, and waits for the connection as long as there is none. The loading screen stays until the end of it.</summary>
    public static void EarnReward(FTUEEarnRewardRequestData request, Action? onRewardReceived = null)
    {
        LoadingScreen.Instance.Show(Localization.GetLocalizedText(c_CompleteKey));
        EarnReward(request, onRewardReceived, failures: 0);
    }

    /// <summary>All that are due at once, for who has skipped the tutorial. What has no answer stays due: the next way into the lobby asks again.</summary>
    /// <param name="table">None when the services' rules have not come: nobody knows what to ask for then, and all stays due.</param>
    /// <param name="onComplete">Always called, once.</param>
    public static async void GrantFTUEReward(IReadOnlyList<Entry>? table, Action? onComplete)
    {
        var due = PBFTUEManager.PlayerProgression?.GiftsDue ?? [];
        HashSet<FTUEType> lost = table == null ? [.. due] : [];
        string player = ClientPlayFabManager.PlayFabId;
        LoadingScreen.Instance.Show(Localization.GetLocalizedText(c_CompleteKey));
        var answers = await Task.WhenAll((table ?? []).Where(entry => due.Contains(entry.FTUEType)).Select(async entry =>
        {
            try { return await Request(entry.FTUEType, entry.FTUEPart); }
            catch (Exception e)
            {
                TQLog.Error("Exception Get Reward FTUE. " + RequestFault.Describe(e));
                // An empty answer is one too: there is nothing to wait for.
                if (e is not InvalidDataException) lost.Add(entry.FTUEType);
                return [];
            }
        }));
        if (player == ClientPlayFabManager.PlayFabId) PBFTUEManager.GiftsCame(lost);
        Show([.. answers.SelectMany(static rewards => rewards)], onComplete);
        LoadingScreen.Instance.Hide();
    }

    static async void EarnReward(FTUEEarnRewardRequestData request, Action? onRewardReceived, int failures)
    {
        TQLog.Info($"Get Reward FTUE : type: {request.Type}, step: {request.Step} ");
        try
        {
            var rewards = await Request(request.Type, request.Step);
            onRewardReceived?.Invoke();
            Show(rewards, request.OnSucces);
        }
        catch (Exception e) when (IsLost(e))
        {
            TQLog.Error("WebRequestException Get Reward FTUE. " + RequestFault.Describe(e));
            TryAgain(request, onRewardReceived, failures);
            return;
        }
        catch (Exception e)
        {
            TQLog.Error("Exception Get Reward FTUE. " + RequestFault.Describe(e));
            request.OnProcessingError?.Invoke();
        }
        LoadingScreen.Instance.Hide();
    }

    /// <summary>Nobody has decided about the reward. Whose session has just ended gets it in the next one.</summary>
    static bool IsLost(Exception e) => e is WebRequestException or JsonException || RequestFault.IsSignedOut(e);

    static void TryAgain(FTUEEarnRewardRequestData request, Action? onRewardReceived, int failures)
    {
        if (InternetConnectivityManager.IsConnected != true)
        {
            InternetConnectivityManager.OnConnectionRestored += Restored;
            return;
        }
        if (failures < c_MaxRequestToSend)
        {
            CoroutineManager.Delay(c_DelayBeforeRetry, () => EarnReward(request, onRewardReceived, failures + 1), mode: ECoroutinePersistanceMode.Persistent);
            return;
        }
        LoadingScreen.Instance.Hide();
        Main.PopUpInfo(Localization.GetLocalizedText($"FTUEWebRequestError_{request.Type}"), popupVariant: c_ErrorPopUp);

        void Restored()
        {
            InternetConnectivityManager.OnConnectionRestored -= Restored;
            TryAgain(request, onRewardReceived, failures);
        }
    }

    /// <summary>Never empty.</summary>
    static async Task<PossibleReward[]> Request(FTUEType type, string step)
    {
        var answer = await GraphQLManagerPawBrawl.Instance!.Mutation!.FtueClaimRewards(ClientPlayFabManager.UserAuthInputData!, type.ToString(), step).IncludeAll(true).ToItem();
        return answer?.Rewards is { Count: > 0 } rewards ? [.. rewards.Select(static item => PossibleReward.GetFrom(item.FriendlyId, item.Amount)).OfType<PossibleReward>()]
            : throw new InvalidDataException("No reward received from backend");
    }

    static void Show(PossibleReward[] rewards, Action? onClosed)
    {
        if (rewards.Length > 0) PopUpHelper.CreateRewardPopup(rewards, stackItem: true, isRewardPurchased: false, onClosed, currencyAnimation: true);
        else onClosed?.Invoke();
    }
}
