/*
 * Sends the backend's GraphQL operations to a freshly started local server and checks answers,
 * then compares the names sent with those that the two contexts declare, so an operation whose
 * name is not sent here fails the test. SendEverything is one long story of two guests, ada and
 * ben, in which later steps rest on what earlier ones left on the server. Its operations go
 * through the untyped Send, which finds them by name, fills in who asks and runs the query.
 */
using System.Net.Http.Json;
using System.Reflection;
using PawBrawl.Backend.Client;
using PawBrawl.Backend.Hosted;
using PawBrawl.Backend.Requests;
using PawBrawl.Harness;
using PawBrawl.LocalServices;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.EndToEnd;

public sealed class BackendCallTests
{
    /// <summary>
    /// The server is started with this key and Send puts it into each ServerAuthInputData, so both
    /// sides must use the same one.
    /// </summary>
    const string c_ToolsKey = "tools";
    /// <summary>
    /// Filled by Send with bare names: Hello is sent to both contexts and takes up one entry.
    /// </summary>
    readonly HashSet<string> m_Sent = [];
    QueryContext m_Queries = null!;
    MutationContext m_Mutations = null!;

    [Fact]
    public void Every_operation_of_the_game_is_answered_by_the_services()
    {
        // A new folder means new accounts, on which the exact numbers further down depend, such as
        // step 2 and 300 lifetime crystals.
        var folder = Directory.CreateTempSubdirectory("services").FullName;
        using (var server = LocalServer.Start(new LocalServerOptions { DataFolder = folder, ToolsKey = c_ToolsKey, Developers = "*" }))
        using (var game = new TestGame())
        {
            var url = new Uri(server.Address, "graphql").ToString();
            (m_Queries, m_Mutations) = (new QueryContext(url), new MutationContext(url));
            var calls = SendEverything(server.Address);
            // Completed covers failure too, so a call that throws ends the wait and the next line
            // shows its exception.
            game.Until(() => calls.IsCompleted, 60);
            Assert.True(calls.IsCompletedSuccessfully, calls.Exception?.ToString());
        }
        Directory.Delete(folder, recursive: true);
        var all = new[] { typeof(QueryContext), typeof(MutationContext) }.SelectMany(context => context.GetMethods().Where(method => method.IsDefined(typeof(ArgumentTypesAttribute))));
        Assert.Empty(all.Select(operation => operation.Name).Except(m_Sent));
    }

    async Task SendEverything(Uri services)
    {
        var ada = await SignIn("phone");
        var ben = await SignIn("tablet");
        var (adaId, benId) = (ada.PlayerId!.Value.ToString(), ben.PlayerId!.Value.ToString());

        await Send(m_Queries, ada, "Version");
        await Send(m_Queries, ada, "Hello", "Ada");
        await Send(m_Queries, ada, "HelloNonNull", new List<string> { "Ada", "Bén" });
        // This null becomes the whole arguments array, not an element of it; Send turns it back
        // into one null argument.
        await Send(m_Mutations, ada, "Hello", null);
        await Send(m_Mutations, ada, "HelloNonNull", new List<string>());
        Assert.Equal(EBuildVersionEnvironment.Development, (await Send<BuildVersionData>(m_Queries, ada, "GetBuildVersion", 21970)).Environment);
        var name = await Send<string>(m_Queries, ada, "AuthGenerateUsername");
        Assert.True(await Send<bool>(m_Queries, ada, "AuthCheckUsername", name));

        var register = new RegisterInputData { Email = "ada@example.org", Password = "Crystal4life", Username = name, SessionTicket = "", TouVersion = 1, PrivacyPolicyVersion = 1, DeviceId = "phone" };
        await Send(m_Mutations, ada, "AuthRegister", register);
        var login = await Send<JSONObject>(m_Mutations, ada, "AuthLogin", new LoginInputData { Email = register.Email, Password = register.Password, DeviceId = "phone", AutoBind = false });
        // Binding needs both tickets: ada still holds the guest's, and the login has just brought
        // the registered account's.
        var bind = new BindInputData { DeviceId = "phone", GuestAccountSessionTicket = ada.SessionTicket, LoggedInAccountSessionTicket = login.JObject!["sessionTicket"]!.ToString() };
        Assert.Equal(name, (await Send<AuthBindDataData>(m_Mutations, ada, "AuthBind", bind)).Username);
        // Later calls pass this same object, so from here on they carry the new ticket,
        // BeginParty's header included.
        ada.SessionTicket = (await Send<JSONObject>(m_Mutations, ada, "AuthRefresh")).JObject!["sessionTicket"]!.ToString();
        await Yes(ada, "AuthVerifyEmail");
        await Yes(ada, "AuthResetPassword", new ResetPasswordInputData { Email = register.Email });

        var mails = await Send<List<MailDataData>>(m_Queries, ada, "MailboxInbox");
        // Single throws unless exactly one mail carries rewards, so the inbox must start with one
        // such gift.
        var gift = mails.Single(mail => mail.RewardsList!.Count > 0).Id.ToString();
        foreach (var step in new[] { "MailboxInboxRead", "MailboxInboxClaim", "MailboxInboxClear" }) await Yes(ada, step, gift);
        foreach (var step in new[] { "MailboxInboxReadAll", "MailboxInboxClaimAll", "MailboxInboxClearAll" }) await Yes(ada, step);

        // Cancelling, rejecting and accepting each use up a request, hence three are sent. The
        // single entry in the sent list shows that the first two no longer count.
        await Yes(ada, "FriendsListSendRequest", benId);
        await Yes(ada, "FriendsListCancelRequest", benId);
        await Yes(ada, "FriendsListSendRequest", benId);
        Assert.True(await Send<bool>(m_Queries, ben, "FriendsListCheckForNewReceivedRequests"));
        await Yes(ben, "FriendsListRejectRequest", adaId);
        await Yes(ada, "FriendsListSendRequest", benId);
        Assert.Contains(await Send<List<PublicProfileData>>(m_Queries, ben, "FriendsListGetReceivedRequests"), profile => profile.PlayFabId == adaId);
        Assert.Single(await Send<List<PublicProfileData>>(m_Queries, ada, "FriendsListGetSentRequests"));
        await Yes(ben, "FriendsListAcceptRequest", adaId);
        Assert.Single(await Send<List<PublicProfileData>>(m_Queries, ada, "FriendsListGetFriends"));
        await BeginParty(services, ada, "E7KM2P");
        Assert.Equal("E7KM2P", (await Send<List<PartyInviteData>>(m_Mutations, ada, "PartyInvite", "E7KM2P", EPartyType.Squad, new List<string> { benId })).Single().Id.ToString());
        Assert.Single(await Send<List<PartyInviteData>>(m_Queries, ada, "PartyGetPartyInvites", "E7KM2P", DateTimeOffset.UnixEpoch));
        Assert.Empty(await Send<List<PartyInviteData>>(m_Queries, ben, "PartyGetPlayerInvites", [null])); // nobody waits there for him
        await Yes(ben, "PartyRemovePlayerInvitationToParty", "E7KM2P");
        await Yes(ben, "FriendsListRemoveFriend", adaId);

        // The second player has null ids; the payout below must hold a row for ada alone.
        var battle = new BattleOutcomeInputData
        {
            BattleId = "b1", WinningTeam = "Red", Characters = [new CharactersDataData { Id = adaId, Team = "Red", BuddyFriendlyId = "Ridev" }],
            Players = [[new BattlePlayerInputData { PlayerId = adaId, NumberOfCrystals = 300, MmrChange = 2, PerformanceScore = 900 }, new BattlePlayerInputData { PlayerId = new ID(null), MarketplaceId = new ID(null) }]],
        };
        await Yes(ada, "BattleStart", new BattleStartInputData { BattleId = "b1", Players = [adaId] });
        await Yes(ada, "BattleSettle", battle);
        // Settles b1 a second time, by another operation. The checks expect it to count once: one
        // win on the next line but one, and 300 lifetime crystals in the profile, not 600.
        var paid = Assert.Single((await Send<PlayersRewardsData>(m_Mutations, ada, "BattleSettleSL2", battle)).Players!);
        Assert.Equal((adaId, "Crystal", 300), (paid.PlayerId, paid.Rewards![0].FriendlyId, paid.Rewards[0].Amount));
        Assert.Equal(1, (await Send<WinsOfTheDayClaimData>(m_Mutations, ada, "BattleClaimWinsOfTheDay")).Wins);
        Assert.Equal(56, (await Send<AdventureCycleRewardsData>(m_Queries, ada, "AdventureGetAllCycleRewards")).Rewards!.Count);
        Assert.Equal(2, (await Send<AdventureAdvancementData>(m_Mutations, ada, "AdventureAdvanceStep")).Step);
        Assert.Equal(2, (await Send<PlayerLevelUpData>(m_Mutations, ada, "PlayerProfileGetLevelUpRewards")).Level);
        Assert.NotEmpty((await Send<FTUERewardsData>(m_Mutations, ada, "FtueClaimRewards", "UI", "3.0")).Rewards!);
        await Yes(ada, "MetagameUnlockDeveloperPack");
        await Yes(ada, "UserCheckInventoryItems", new List<CheckInventoryItemData> { new() { Id = "gone", StackId = "default" } });
        await Send(m_Queries, ada, "CheckPlayerNFTSkinsUpdate");

        await Yes(ada, "PlayerProfileHeartbeat");
        Assert.NotEmpty(await Send<List<PingNotificationData>>(m_Mutations, ada, "PlayerProfileHeartbeatWithNotifications", new LastNotificationUpdatesData { FriendAccept = DateTimeOffset.Now }, null));
        // The pattern gives the answer a name, so that two of its fields fit into one comparison.
        // It matches whatever comes, so default is never taken.
        Assert.Equal((name, 300), await Send<FullProfileData>(m_Queries, ada, "PlayerProfileGetMine") is var mine ? (mine.TarvoUserName, mine.LifetimeCrystals) : default);
        Assert.Single(await Send<List<PublicProfileData>>(m_Queries, ada, "PlayerProfileGetPublicProfiles", new List<string> { benId }));
        Assert.NotEmpty((await Send<PlayerProfileSearchResultData>(m_Queries, ada, "PlayerProfileSearch", "a", EPlayerProfileSortCategory.RANK, false, 0, 10)).Profiles!);

        var message = await Send<MailboxData>(m_Mutations, ada, "MailboxCreateMessage", new MailInputData { Title = "Storm", PlayfabIds = [adaId] });
        await Send(m_Queries, ada, "Mailbox", false);
        Assert.True((await Send<MailboxData>(m_Mutations, ada, "MailBoxPublish", message.Id.ToString())).Published);
        await Yes(ada, "MailboxSendInbox", new InboxInputData { PlayerId = adaId, Title = "For you", RewardsList = [new() { FriendlyId = "Lumite", Amount = 3 }] });
        await Yes(ada, "ZenithLeagueTestUpdatePlayerStats", new ZenithLeagueAddPlayerStatsInputData { PlayerId = adaId, Win = true, Buddies = [EZenithLeageBuddies.Ridev] });
        Assert.Equal(8, (await Send<ZenithLeagueSeasonData>(m_Queries, ada, "ZenithLeague")).Rank!.Count);
        Assert.Equal(50, (await Send<List<ZenithLeagueLeaderboardData>>(m_Queries, ada, "ZenithLeagueGetLeaderboard")).Count);
        await Send(m_Mutations, ada, "ZenithLeagueCreateSeason", new ZenithLeagueSeasonInputData { SeasonStartDate = DateTimeOffset.Now.AddDays(9), SeasonEndDate = DateTimeOffset.Now.AddDays(30) });

        // These steps end the use of an account, so they stand last. AuthDelete gets a third
        // guest, since ada has logged out and ben's account is deleted.
        await Yes(ada, "AuthLogout");
        await Yes(ben, "PlayerProfileDeleteAccount", EdeleteType.game);
        await Yes(await SignIn("console"), "AuthDelete");
    }

    /// <summary>
    /// No player is passed for AuthGuest, as there is none yet. The device is kept beside the
    /// ticket because later requests present both.
    /// </summary>
    async Task<UserAuthInputData> SignIn(string device)
    {
        var login = (await Send<JSONObject>(m_Mutations, null, "AuthGuest", new GuestInputData { DeviceId = device })).JObject!;
        return new UserAuthInputData { SessionTicket = login["sessionTicket"]!.ToString(), DeviceId = device, PlayerId = login["playFabId"]!.ToString() };
    }

    /// <summary>As his game does by itself; only members invite.</summary>
    static async Task BeginParty(Uri services, UserAuthInputData player, string code)
    {
        // A party is opened by a plain HTTP request instead of a GraphQL operation, so this
        // bypasses Send and leaves nothing in m_Sent.
        using var http = new HttpClient();
        http.DefaultRequestHeaders.Add("Authorization", $"{HostedProtocol.c_Player} {player.SessionTicket}");
        http.DefaultRequestHeaders.Add(HostedProtocol.c_DeviceHeader, player.DeviceId.ToString());
        using var answer = await http.PostAsJsonAsync(new Uri(services, $"{HostedProtocol.c_Hosted}{nameof(OpenParty)}"), new OpenParty(code, "eu", "1", 3, (int)EPartyType.Squad, IsNew: true), HostedProtocol.Json);
        Assert.Contains(code, await answer.Content.ReadAsStringAsync());
    }

    async Task Yes(UserAuthInputData player, string operation, params object?[] arguments) =>
        Assert.True(await Send<bool>(m_Mutations, player, operation, arguments), operation);

    /// <summary>
    /// T has to fit what comes back: the item's own type, or a List of it for a collection. A null
    /// answer passes for a class but throws for a value type such as bool.
    /// </summary>
    async Task<T> Send<T>(GraphContext context, UserAuthInputData? player, string operation, params object?[] arguments) =>
        (T)(await Send(context, player, operation, arguments))!;

    /// <summary>Asks for everything. Who asks is filled in; the other arguments come in order.</summary>
    async Task<object?> Send(GraphContext context, UserAuthInputData? player, string operation, params object?[]? arguments)
    {
        m_Sent.Add(operation);
        var method = context.GetType().GetMethod(operation)!;
        // Invoke fills in no optional parameters, so each one besides the two kinds of credentials
        // takes the next argument: from "UI", "3.0" the first gets "UI" and the second "3.0". With
        // too few, Dequeue throws.
        var rest = new Queue<object?>(arguments ?? [null]);
        var query = method.Invoke(context, [.. method.GetParameters().Select(parameter =>
            parameter.ParameterType == typeof(UserAuthInputData) ? player
            : parameter.ParameterType == typeof(ServerAuthInputData) ? new ServerAuthInputData { EntityToken = c_ToolsKey }
            : rest.Dequeue())]);
        var type = method.ReturnType;
        // GraphQL wants the fields of an object named, so all of them are asked for here; numbers,
        // bools, enums and strings have none to name.
        if (type.GetGenericArguments()[0] is { IsValueType: false } record && record != typeof(string)) query = type.GetMethod("IncludeAll")!.Invoke(query, [true]);

        var isList = type.GetGenericTypeDefinition() == typeof(GraphCollectionQuery<>);
        // The result's type is known only at run time, so the call is awaited as a plain Task,
        // which also throws the exception of a failed call. Result is read by name after that.
        var answer = (Task)type.GetMethod(isList ? "ToEnumerable" : "ToItem")!.Invoke(query, null)!;
        await answer;
        var result = answer.GetType().GetProperty("Result", BindingFlags.Instance | BindingFlags.Public)!.GetValue(answer);
        // Copied into a List of the item type, since callers cast to that, whatever kind of
        // sequence the query returned.
        return isList ? Activator.CreateInstance(typeof(List<>).MakeGenericType(type.GetGenericArguments()), result) : result;
    }
}
