using PawBrawl.Backend.Client;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Services.Screens;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Online.Session;

/// <summary>
/// What the lobby's screens ask the services: mails, league, profiles and levels. Answers come later; without a signed-in player nothing
/// is asked.
/// </summary>
public static class MainLobbyGraphQLRequestsManager
{
    static MailEntityManager? s_Mails;

    /// <summary>After each answer about the season, also when there was none.</summary>
    public static event Action? OnZLSeasonDataReceived;

    /// <summary>What the player has got out of his mails. The lobby shows it.</summary>
    public static event Action<PossibleReward[]>? MailRewarded;

    /// <summary>Every mail that is known.</summary>
    public static MailEntityManager MailsEntities => s_Mails ??= new();

    static MailDataData[] Mails => [.. MailsEntities.ExistingEntities.Values];

    public static void QueryGetMails(Action? callback = null, Action? onError = null) => Ask("SendMailboxInboxQuery", true, GetMails, _ =>
    {
        MailSecurityFront();
        callback?.Invoke();
    }, onError);

    /// <summary>The same without a word to the player.</summary>
    public static void QueryPollForMails(Action? callback = null) => Ask("SendMailboxInboxQuery", false, GetMails, _ => callback?.Invoke());

    public static void QueryGetZenithLeagueSeasonSummary(Action<ZenithLeagueSeasonData?>? callBack, Action? onError) =>
        Ask("SendGetZenithLeagueSeasonSummary", true, static (query, auth) => query.ZenithLeague(auth).IncludeAll(true).ToItem(), callBack, onError, static () => OnZLSeasonDataReceived?.Invoke());

    /// <summary>An answer without a season is an error.</summary>
    public static void QueryGetPlayerZenithLeagueData(Action<ZenithLeaguePlayerProfileData?>? callBack, Action? onError) =>
        Ask("SendGetPlayerZenithLeagueData", false, static async (query, auth) => (await query.ZenithLeague(auth).Include(static season => season.PlayerProfile).ToItem() ?? throw new InvalidDataException("There is no season.")).PlayerProfile, callBack, onError);

    public static void QueryGetLeaderBoardData(Action<List<ZenithLeagueLeaderboardData>>? callBack, Action? onError) =>
        Ask("SendGetLeaderBoardPlayers", true, static async (query, auth) => (await query.ZenithLeagueGetLeaderboard(auth).IncludeAll(true).ToEnumerable()).ToList(), callBack, onError);

    public static void QueryGetPrivateProfile(Action<FullProfileData?>? successCallback, Action? errorCallback) =>
        Ask("SendGetPrivatePlayerProfile", false, static (query, auth) => query.PlayerProfileGetMine(auth).IncludeAll(true).ToItem(), successCallback, errorCallback);

    /// <summary>Only the level, and how far it is to the next.</summary>
    /// <param name="atEnd">Called also when it has failed.</param>
    public static void QueryGetPlayerLevel(Action<FullProfileData?>? callBack, Action? atEnd = null) =>
        Ask("SendGetPlayerLevel", false, static (query, auth) => query.PlayerProfileGetMine(auth).Include(static profile => profile.ProgressForNextLevel).Select(static profile => profile.Level).ToItem(), callBack, atEnd: atEnd);

    /// <summary>What others may know of a player.</summary>
    /// <param name="onError">The services do not know him, or do not answer.</param>
    public static void QueryGetPublicProfile(string playerID, Action<PublicProfileData> callBack, bool hasLoadingScreen = false, Action? onError = null) => QueryGetPublicProfile([playerID], found =>
    {
        if (found.Count == 1)
        {
            callBack(found[0]);
            return;
        }
        TQLog.Error("Error QueryGetPublicProfile, profile list incorrect");
        onError?.Invoke();
    }, hasLoadingScreen, onError);

    public static void QueryGetPublicProfile(List<string> playerIDs, Action<List<PublicProfileData>>? callBack, bool hasLoadingScreen = true, Action? onError = null) => Ask("SendGetPublicPlayersProfile", hasLoadingScreen, async (query, auth) =>
    {
        var found = new List<PublicProfileData>();
        foreach (var part in GraphQLHelper.SubdiviseItems(playerIDs).Where(static part => part.Count > 0))
            found.AddRange(await query.PlayerProfileGetPublicProfiles(part, auth).IncludeAll(true).ToEnumerable());
        return found;
    }, callBack, onError);

    public static void MutationReadAllMails()
    {
        foreach (var mail in Mails) Change(mail, isClaimed: mail.IsClaimed);
        Tell("SendReadAllMailMutation", static (mutation, auth) => mutation.MailboxInboxReadAll(auth), static () => Announce(Mails));
    }

    /// <summary>A mail with rewards is read when they are claimed.</summary>
    public static void MutationReadMails(MailDataData? mailData)
    {
        if (mailData is not { IsClaimed: true } || mailData.IsRead == true) return;
        Change(mailData, isClaimed: true);
        Tell("SendReadMailMutation", (mutation, auth) => mutation.MailboxInboxRead(mailData.Id.ToString(), auth), mailData.FireOnUpdated);
    }

    /// <param name="atEnd">Called also when it has failed.</param>
    public static void MutationClaimAllMailRewards(Action? atEnd = null)
    {
        var mails = Mails;
        var rewards = mails.Where(static mail => mail.IsClaimed == false).SelectMany(static mail => mail.RewardsList ?? []).ToList();
        Tell("SendClaimAllMailMutation", static (mutation, auth) => mutation.MailboxInboxClaimAll(auth), () =>
        {
            foreach (var mail in mails) Change(mail, isClaimed: true);
            DisplayMailReward(rewards);
        }, atEnd);
    }

    /// <param name="atEnd">Called also when it has failed.</param>
    public static void MutationClaimMailRewards(MailDataData? mailData, Action? callBack = null, Action? atEnd = null)
    {
        if (mailData == null) return;
        Tell("SendClaimMailMutation", (mutation, auth) => mutation.MailboxInboxClaim(mailData.Id.ToString(), auth), () =>
        {
            Change(mailData, isClaimed: true);
            DisplayMailReward(mailData.RewardsList);
            callBack?.Invoke();
        }, atEnd);
    }

    /// <summary>Deletes all mails whose rewards are claimed. They vanish at once, and come back when the services fail to delete them.</summary>
    /// <param name="onError">The mails are back.</param>
    public static void MutationDeleteAll(Action? onError = null)
    {
        var (player, isDone) = (ClientPlayFabManager.PlayFabId, false);
        var deleted = Array.FindAll(Mails, static mail => mail.IsClaimed == true);
        foreach (var mail in deleted) mail.RemoveFromManager();
        Tell("SendDeleteAllMailMutation", static (mutation, auth) => mutation.MailboxInboxClearAll(auth), () =>
        {
            isDone = true;
            Announce(Mails);
        }, atEnd: () =>
        {
            if (isDone || player != ClientPlayFabManager.PlayFabId) return;
            foreach (var mail in deleted)
                if (!MailsEntities.TryGetValue(mail.Id, out _)) mail.RegisterToManager();
            onError?.Invoke();
        });
    }

    public static void MutationDeleteMail(MailDataData? mailData)
    {
        if (mailData == null) return;
        mailData.RemoveFromManager();
        Tell("SendDeleteMailMutation", (mutation, auth) => mutation.MailboxInboxClear(mailData.Id.ToString(), auth), mailData.FireOnUpdated);
    }

    /// <summary>Fetches what the levels give that the player has reached since the last time.</summary>
    public static void MutationGetPlayerLevelUp(Action<PlayerLevelUpData>? OnSuccess, Action? OnError) => Run("PlayerProfileGetLevelUpRewards", false,
        static async auth => await GraphQLManagerPawBrawl.Instance!.Mutation!.PlayerProfileGetLevelUpRewards(auth).IncludeAll(true).ToItem() ?? throw new InvalidDataException("The answer is empty."), OnSuccess, OnError);

    /// <summary>Somebody else has signed in.</summary>
    internal static void ForgetMails()
    {
        foreach (var mail in Mails) mail.RemoveFromManager();
    }

    /// <summary>Mails run out, and can be deleted elsewhere: one that is known and does not come any more is gone.</summary>
    static async Task<List<MailDataData>> GetMails(QueryContext query, UserAuthInputData auth)
    {
        string player = ClientPlayFabManager.PlayFabId;
        MailDataData[] known = Mails;
        var answer = await query.MailboxInbox(auth).Include(static mail => mail.RewardsList).ToEnumerable();
        // Making the list below puts each mail into the mailbox, so another player must not get there.
        RequestFault.ThrowIfForAnother(player);
        List<MailDataData> mails = [.. answer];
        foreach (var gone in known.Except(mails)) gone.RemoveFromManager();
        return mails;
    }

    static void Change(MailDataData mail, bool? isClaimed)
    {
        (mail.IsRead, mail.IsClaimed) = (true, isClaimed);
        mail.FireOnUpdated();
    }

    static void Announce(MailDataData[] mails)
    {
        foreach (var mail in mails) mail.FireOnUpdated();
    }

    static void DisplayMailReward(List<ObtainableRewardItemData>? rewards)
    {
        PossibleReward[] all = [.. (rewards ?? []).Select(static reward => PossibleReward.GetFrom(reward.FriendlyId, reward.Amount)).OfType<PossibleReward>()];
        if (all.Length > 0) MailRewarded?.Invoke(all);
    }

    static void Ask<T>(string step, bool hasLoadingScreen, Func<QueryContext, UserAuthInputData, Task<T>> request, Action<T>? onSuccess, Action? onError = null, Action? atEnd = null) =>
        Run(step, hasLoadingScreen, auth => request(GraphQLManagerPawBrawl.Instance!.Query!, auth), onSuccess, onError, atEnd);

    /// <summary>For what the services answer by yes or no.</summary>
    static void Tell(string step, Func<MutationContext, UserAuthInputData, GraphItemQuery<bool>> request, Action onSuccess, Action? atEnd = null) =>
        Run(step, true, auth => request(GraphQLManagerPawBrawl.Instance!.Mutation!, auth).ToItem(), isDone =>
        {
            if (isDone) onSuccess();
            else TQLog.Warning($"{step} failed: return false");
        }, atEnd: atEnd);

    /// <summary>Calls <paramref name="onSuccess"/> or <paramref name="onError"/>, then <paramref name="atEnd"/>.</summary>
    /// <param name="step">As the log names it.</param>
    internal static async void Run<T>(string step, bool hasLoadingScreen, Func<UserAuthInputData, Task<T>> request, Action<T>? onSuccess, Action? onError = null, Action? atEnd = null)
    {
        if (GraphQLManagerPawBrawl.Instance?.Query == null || !GraphQLManagerPawBrawl.UserAuthInputData.IsValid("Session ticket invalid. UserAuthData "))
        {
            onError?.Invoke();
            atEnd?.Invoke();
            return;
        }
        if (hasLoadingScreen) LoadingScreen.Instance.Show();
        (string player, bool isAnswered) = (ClientPlayFabManager.PlayFabId, false);
        try
        {
            var answer = await request(GraphQLManagerPawBrawl.UserAuthInputData!);
            RequestFault.ThrowIfForAnother(player);
            isAnswered = true;
            onSuccess?.Invoke(answer);
        }
        catch (Exception e)
        {
            if (e is OperationCanceledException || RequestFault.IsReplaced(e)) TQLog.Info($"{step}: {RequestFault.Describe(e)}");
            else TQLog.Error($"Exception {step}. {RequestFault.Describe(e)}");
            if (!isAnswered) onError?.Invoke();
        }
        if (hasLoadingScreen) LoadingScreen.Instance.Hide();
        atEnd?.Invoke();
    }

    /// <summary>Nothing is left to claim of a mail that brings nothing.</summary>
    static void MailSecurityFront()
    {
        foreach (var mail in Mails)
            if (mail.RewardsList is not { Count: > 0 }) mail.IsClaimed = true;
    }
}
