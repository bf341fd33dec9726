using System.Reflection;
using PawBrawl.App.Boot;
using PawBrawl.Backend.Hosted;
using PawBrawl.Engine;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Scripting;
using PawBrawl.Harness;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Units;
using PawBrawl.Menus.Matching;
using PawBrawl.Menus.Party;
using PawBrawl.Netplay;
using PawBrawl.Online.Boot;
using PawBrawl.Online.Friends;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Modules;
using PawBrawl.Online.Parties;
using PawBrawl.Online.Session;
using PawBrawl.Services.Platform;

namespace PawBrawl.EndToEnd;

/// <summary>The game of one of several friends.</summary>
public sealed class PartyProgram : IDisposable
{
    readonly string m_Data = Directory.CreateTempSubdirectory("party").FullName;
    ServedGame? m_Served;
    readonly HashSet<string> m_Stages = [];
    bool m_HasAccepted;
    string m_Record = "", m_Match = "";
    ScriptRunner? m_Script;
    Action? m_Trick;

    public void Start(Uri services)
    {
        m_Served = new(services, m_Data);
        m_Served.EnterLobby();
    }

    /// <summary>Starts the game anew, on the same device.</summary>
    public void Return(Uri services)
    {
        m_Served!.Dispose();
        m_Served = new(services, m_Data);
    }

    public void Frame()
    {
        m_Trick?.Invoke();
        m_Served!.Game.Frames();
        if (Room() is { Length: > 0 } match && match != m_Match)
        {
            m_Match = match;
            m_Stages.Clear();
        }
        m_Stages.Add(Stage());
    }

    /// <summary>From now on, line by line.</summary>
    public void Play(string script)
    {
        string file = Path.Combine(m_Data, "friend.script");
        File.WriteAllText(file, script);
        m_Script = m_Served!.Game.Loop.Add(new ScriptRunner(file, m_Served.Parts));
    }

    /// <summary>Fails when a line of the script could not be carried out.</summary>
    public bool IsPlaying() => m_Script is { HasFailed: true } ? throw new InvalidOperationException(Report()) : m_Script is { HasEnded: false };

    /// <summary>The log has it as an error, which this one was not, however often it came.</summary>
    public void ForgetRefusal(string words)
    {
        var errors = m_Served!.Game.TakeErrors();
        Assert.NotEmpty(errors);
        Assert.All(errors, error => Assert.Contains(words, error));
    }

    public bool CanPress(string name) => World.Find(name)?.Get<Control>() is { IsInteractable: true };
    public bool IsOn(string name) => World.Find(name)?.Get<Toggle>() is { IsOn: true };
    public string Id() => ClientPlayFabManager.PlayFabId;
    public string Name() => ClientPlayFabManager.PlayerProfile.DisplayName ?? "";

    /// <param name="isPrivate">A room for a match among its members; else they search one together.</param>
    public void Begin(bool isPrivate) => FusionPartyManager.Instance!.CreateParty(TypeOf(isPrivate));
    public void Join(string code, bool isPrivate) => FusionPartyManager.Instance!.JoinParty(code, TypeOf(isPrivate));
    public void TypeCode(string code) => FusionPartyManager.Instance!.JoinByCode(code, TypeOf(isPrivate: false));
    public void Leave() => FusionPartyManager.Instance!.LeaveParty();

    /// <summary>As into a match: he will come back.</summary>
    public void GoAway()
    {
        FusionPartyManager.KeepSessionName = true;
        Leave();
    }

    public void PlayAgain() => FusionPartyManager.LocalPlayer!.PlayAgain = EPlayAgainState.Accepted;
    public void SendAway(int member) => FusionPartyManager.Instance!.KickPlayer(FusionPartyManager.OrderedMembers[member].Key);
    public void Close() => FusionPartyManager.SetOpen(false);
    public string Code() => FusionPartyManager.CurrentSessionName ?? "";
    public int Members() => FusionPartyManager.IsActive ? FusionPartyManager.CurrentMembers.Count : 0;
    public bool Leads() => FusionPartyManager.IsLeader;

    public void Befriend(string player) => FriendPlayFabManager.Instance.MutationSendFriendRequest(player, null, null);
    public void Accept(string player) => FriendPlayFabManager.Instance.MutationAcceptFriendRequest(player, () => m_HasAccepted = true, null);
    public bool HasAccepted() => m_HasAccepted;

    public string Leader() => FusionPartyManager.Leader?.PlayFabDisplayName ?? "";

    /// <summary>Tries to lead, in the leader's name, in nobody's and with two voices, and to bring others things that belong to a match.</summary>
    public void Usurp(string server)
    {
        var runner = FusionPartyManager.Instance!.Object.Get<NetworkRunner>()!;
        foreach (var player in (PlayerRef[])[runner.ActivePlayers.MinBy(static player => player.PlayerId), PlayerRef.None, runner.LocalPlayer])
            runner.Spawn(World.Assets.Load<SceneObject>("PawBrawl/Party/FusionPartyPlayerData")!, input: player).Get<FusionPartyPlayerData>()!.DedicatedServerIDAndRegion = server;
        runner.Spawn(World.Assets.Load<SceneObject>("PawBrawl/Networkers/NetworkPlayerStatus")!, input: runner.LocalPlayer);
    }

    /// <summary>Gives himself out as another player.</summary>
    public void Pose(string player) => typeof(FusionPartyPlayerData).GetProperty(nameof(FusionPartyPlayerData.PlayFabPlayerID))!.SetValue(FusionPartyManager.LocalPlayer, player);

    /// <summary>Leads his party into one search after the other.</summary>
    public void Mislead() => m_Trick = static () => { if (FusionPartyManager.LocalPlayer is { InNetworkPipeline: true } leader) leader.MatchmakingTicketID = Guid.NewGuid().ToString(); };

    /// <summary>Has his party search for as long as he can, and does not go along himself.</summary>
    public async void Detain()
    {
        var player = new MatchmakingPlayerRecord(ClientPlayFabManager.EntityKey, new(1, [.. PlayFabQosHelper.RegionLatencies!.Select(static region => new RegionLatency(region.Key, region.Value))], Revision.CompleteRevision, ["TeamVersus"]));
        var friends = FusionPartyManager.CurrentMembers.Values.Select(static member => new EntityKey(member.PlayFabEntityID, ClientPlayFabManager.c_PlayFabAccountEntityType)).Where(static friend => friend.Id != ClientPlayFabManager.EntityId);
        FusionPartyManager.LocalPlayer!.MatchmakingTicketID = (await new CreateMatchmakingTicket(PlayFabMultiplayerData.GetMainAliasName(), player, [.. friends], 600, Revision.NetworkVersion).Ask()).TicketId;
        m_Trick = static () => FusionPartyManager.UpdatePlayerReadyForParty(false);
    }

    /// <summary>Has a server of his own opened, and names it to his party as soon as a match was found for it.</summary>
    public async void Lure(string friend)
    {
        RequestedServer server;
        var request = new RequestMultiplayerServer("", [], $"{Guid.NewGuid()}", [Id(), friend], "{}", Revision.NetworkVersion);
        do server = await request.Ask();
        while (server.ServerId == null);
        m_Trick = () => { if (PlayFabMatchmaker.Instance is { LastKnownState: "Matched" } && FusionPartyManager.LocalPlayer is { InNetworkPipeline: true } leader) leader.DedicatedServerIDAndRegion = $"{server.SessionId}@{server.Region}"; };
    }

    public bool HasTrick() => m_Trick != null;

    /// <summary>Brings a clock of his own, on which the party's time is up.</summary>
    public void BringClock()
    {
        typeof(PartyCountdownTimer).GetField("s_Instance", BindingFlags.NonPublic | BindingFlags.Static)!.SetValue(null, null);
        var clock = FusionPartyManager.Instance!.Object.Get<NetworkRunner>()!.Spawn(World.Assets.Load<SceneObject>("PawBrawl/Party/PartyCountdownTimer")!).Get<PartyCountdownTimer>()!;
        foreach (string said in (string[])[nameof(PartyCountdownTimer.Began), nameof(PartyCountdownTimer.Ended)]) typeof(PartyCountdownTimer).GetProperty(said)!.SetValue(clock, true);
    }

    /// <summary>Takes away the party's, if it is kept here.</summary>
    public void DropClock()
    {
        if (typeof(PartyCountdownTimer).GetField("s_Instance", BindingFlags.NonPublic | BindingFlags.Static)!.GetValue(null) is PartyCountdownTimer { HasStateAuthority: true } clock) clock.Despawn();
    }

    /// <summary>Hears nothing of what the leader says.</summary>
    public void IgnoreLeader() => FusionPartyManager.CurrentMembers.Remove(FusionPartyManager.OrderedMembers[0].Key);

    /// <summary>Wants another side, another player's place, and what he does not own.</summary>
    public void Cheat(string entity)
    {
        var seat = NetworkPlayerStatus.GetLocalNetworkPlayerStatus()!;
        seat.RPC_Status(Id(), entity, "");
        seat.RPC_Status_Debug("Verovo", "", "Duzod", "", "Zuvoru", "", "CounterStrike", "Boomerang");
        seat.RPC_ForceTeam(EPawBrawlTeam.Blue);
        ServerNetworker.Instance!.RPC_CheatCode("Jump +600");
    }

    public string Entity() => ClientPlayFabManager.EntityId;

    /// <summary>What somebody has brought into the match, and for whom.</summary>
    public string Seat(string player) => NetworkPlayerStatus.GetAllNetworkPlayerStatus().FirstOrDefault(seat => seat.PlayFabID == player) is { IsFilled: true } seat
        ? $"{seat.Team} {seat.Buddy1} {seat.Buddy2} {seat.Buddy3} {seat.Ultimate} {seat.Weapon}" : "";

    /// <summary>Asks the services how many matches he has to his credit, and his rating.</summary>
    public async void AskRecord()
    {
        m_Record = "";
        var record = (await new GetUserReadOnlyData().Ask()).Data;
        m_Record = $"{record.GetValueOrDefault(DataKeys.c_BattleCount) ?? "0"} {record.GetValueOrDefault(DataKeys.c_Rating)}";
    }

    public string Record() => m_Record;

    /// <summary>Those of a match, wherever they come from.</summary>
    public int Seats() => NetworkPlayerStatus.GetAllNetworkPlayerStatus().Length;

    /// <summary>The lobby's uppermost screen.</summary>
    public string Screen() => ServedGame.Lobby?.TopStateReference?.ToString() ?? "";

    /// <summary>What a pop-up wants to know.</summary>
    public string Question() => Main.TopState is App.PopUps.PopUp ? World.Find("PopUpText")?.Get<Text>()?.Value ?? "" : "";

    /// <summary>Whom the party's screen shows, by place.</summary>
    public string Places() => string.Join(' ', World.Scenes.Roots().SelectMany(static root => root.GetAll<Text>()).Where(static text => text.Name is "PlayerNameText" or "AvatarName").Select(static text => text.Value.Length > 0 ? text.Value : "-"));

    /// <summary>Those that he takes into the match.</summary>
    public string Buddies() => NetworkPlayerStatus.GetLocalNetworkPlayerStatus() is { IsFilled: true } seat ? $"{seat.Buddy1} {seat.Buddy2} {seat.Buddy3}" : "";

    /// <summary>What the party's screen says that each member is doing.</summary>
    public string States() => string.Join(", ", World.Scenes.Roots().SelectMany(static root => root.GetAll<Text>()).Where(static text => text is { Name: "StateText", Object.ActiveInHierarchy: true }).Select(static text => text.Value));

    /// <summary>The leader's, for a room: everybody against everybody, without bots.</summary>
    public void OpenRoom()
    {
        var leader = FusionPartyManager.LocalPlayer!;
        (leader.SelectedGameMode, leader.BotsEnabled) = (EArenaGameMode.FreeForAll, false);
        PBMainMenuManagerBase.Instance!.StartDedicatedGame(showLoadingScreen: true);
    }

    /// <summary>Into a match that the services have found for the party.</summary>
    public void Depart() => PBMainMenuManagerBase.Instance!.StartGame("nowhere", "", 4, 180, addBotsForMissingPlayers: true, isPublic: true, solo: false, ftue: false);

    /// <summary>How many of his party went into the match.</summary>
    public int Companions() => FusionPartyManager.CurrentInGamePartyCount;

    public bool IsSearching() => PlayFabMatchmaker.Instance is { LastKnownState: "WaitingForMatch" or "WaitingForPlayers" } && PlayFabMatchmaker.IsMatchmaking;

    /// <summary>Calls the search off and goes on with it at once.</summary>
    public void ChangeMind()
    {
        PlayFabMatchmaker.Instance!.AskForceCancelMatchmaking(analytics: true);
        PlayFabMatchmaker.Instance.StartMatchmaking(PlayFabMultiplayerData.GetMainAliasName());
    }

    /// <summary>The match that he goes to or is in; none in the lobby.</summary>
    public string Room() => World.Scenes.Get("PBPlay") != null ? MatchmakingData.RoomName! : "";

    /// <summary>Players who have left his match, as far as he knows.</summary>
    public int Deserters() => PBPlayDataManager.IsInstanciated ? PBPlayDataManager.Instance.Deserters.Count : 0;

    /// <summary>His own program knows that the match is for nobody else, and counts for nothing.</summary>
    public bool IsAmongFriends() => MatchmakingData.IsPrivateGame;

    /// <summary>In the match that he is in, or was last. Match servers live in real time: on a busy machine the first may have left a stage before the last one comes there.</summary>
    public bool HasBeenAt(string stage) => m_Stages.Contains(stage);

    public string Stage() => PBPlayAppState.Instance?.StateMachine?.TopStateReference?.ToString() ?? "";
    public bool IsSeated() => NetworkPlayerStatus.GetLocalNetworkPlayerStatus() is { IsFilled: true };
    public void GetReady() => WaitingRoom.Instance.Live()?.RPC_SwitchReady(PawBrawlRunner.Runner!.LocalPlayer);
    public string Fighters() => string.Join(' ', VoduzNetworker.Players.Select(p => p.Team).Order());
    public string Rules() => GameRules.Current?.Name ?? "";
    public void LeaveMatch() => PBPlayAppState.ExitGameScene();

    /// <summary>Whoever signs in here next is another player.</summary>
    public void GiveAway()
    {
        Device.GivenIdentifier = "another";
        ClientPlayFabManager.AuthenticationModule!.LogoutAndForgetAccount(null, null);
    }

    public bool IsSignedIn() => ClientPlayFabManager.IsLogged;

    public bool HasLogged(string words) => m_Served!.Game.Lines.Any(line => line.Text.Contains(words));

    /// <summary>Where he stands, for a test that waits in vain.</summary>
    public string Report() => $"{World.Scenes.Active.Name}, {ServedGame.Lobby?.TopStateReference}, {Stage()} {Question()}\n  {string.Join("\n  ", m_Served!.Game.Lines.TakeLast(15))}";

    public void Dispose()
    {
        try { m_Served?.Dispose(); }
        finally { TestFolder.Delete(m_Data); }
    }

    static EPartyType TypeOf(bool isPrivate) => isPrivate ? EPartyType.PrivateRoom : EPartyType.Squad;
}
