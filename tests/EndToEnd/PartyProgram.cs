using PawBrawl.Engine;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Scripting;
using PawBrawl.Harness;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Seats;
using PawBrawl.Menus.Matching;
using PawBrawl.Menus.Party;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Modules;
using PawBrawl.Online.Parties;
using PawBrawl.Online.Session;

namespace PawBrawl.EndToEnd;

/// <summary>The game of one of several friends.</summary>
public sealed class PartyProgram : IDisposable
{
    readonly string m_Data = Directory.CreateTempSubdirectory("party").FullName;
    ServedGame? m_Served;
    ScriptRunner? m_Script;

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

    public void Frame() => m_Served!.Game.Frames();

    /// <summary>From now on, line by line.</summary>
    public void Play(string script)
    {
        string file = Path.Combine(m_Data, "friend.script");
        File.WriteAllText(file, script);
        m_Script = m_Served!.Game.Loop.Add(new ScriptRunner(file, m_Served.Parts));
    }

    /// <summary>Fails when a line of the script could not be carried out.</summary>
    public bool IsPlaying() => m_Script is { HasFailed: true } ? throw new InvalidOperationException(Report()) : m_Script is { HasEnded: false };

    public bool CanPress(string name) => World.Find(name)?.Get<Control>() is { IsInteractable: true };
    public string Id() => ClientPlayFabManager.PlayFabId;
    public string Name() => ClientPlayFabManager.PlayerProfile.DisplayName ?? "";

    /// <param name="isPrivate">A room for a match among its members; else they search one together.</param>
    public void Begin(bool isPrivate) => FusionPartyManager.Instance!.CreateParty(TypeOf(isPrivate));
    public void Join(string code, bool isPrivate) => FusionPartyManager.Instance!.JoinParty(code, TypeOf(isPrivate));
    public void SendAway(int member) => FusionPartyManager.Instance!.KickPlayer(FusionPartyManager.OrderedMembers[member].Key);
    public string Code() => FusionPartyManager.CurrentSessionName ?? "";
    public int Members() => FusionPartyManager.IsActive ? FusionPartyManager.CurrentMembers.Count : 0;
    public bool Leads() => FusionPartyManager.IsLeader;

    /// <summary>The leader's, for a room: everybody against everybody, without bots.</summary>
    public void OpenRoom()
    {
        var leader = FusionPartyManager.LocalPlayer!;
        (leader.SelectedGameMode, leader.BotsEnabled) = (EArenaGameMode.FreeForAll, false);
        PBMainMenuManagerBase.Instance!.StartDedicatedGame(showLoadingScreen: true);
    }

    public bool IsSearching() => PlayFabMatchmaker.Instance is { LastKnownState: "WaitingForMatch" or "WaitingForPlayers" } && PlayFabMatchmaker.IsMatchmaking;

    /// <summary>Calls the search off and goes on with it at once.</summary>
    public void ChangeMind()
    {
        PlayFabMatchmaker.Instance!.AskForceCancelMatchmaking(analytics: true);
        PlayFabMatchmaker.Instance.StartMatchmaking(PlayFabMultiplayerData.GetMainAliasName());
    }

    /// <summary>The match that he goes to or is in; none in the lobby.</summary>
    public string Room() => World.Scenes.Get("PBPlay") != null ? MatchmakingData.RoomName! : "";
    public string Stage() => PBPlayAppState.Instance?.StateMachine?.TopStateReference?.ToString() ?? "";
    public bool IsSeated() => NetworkPlayerStatus.GetLocalNetworkPlayerStatus() is { IsFilled: true };
    public void GetReady() => WaitingRoom.Instance!.RPC_SwitchReady(PawBrawlRunner.Runner!.LocalPlayer);
    public string Fighters() => string.Join(' ', VoduzNetworker.Players.Select(p => p.Team).Order());
    public void LeaveMatch() => PBPlayAppState.ExitGameScene();

    /// <summary>Where he stands, for a test that waits in vain.</summary>
    public string Report() => $"{World.Scenes.Active.Name}, {ServedGame.Lobby?.TopStateReference}, {Stage()}\n  {string.Join("\n  ", m_Served!.Game.Lines.TakeLast(15))}";

    public void Dispose()
    {
        try { m_Served?.Dispose(); }
        finally { TestFolder.Delete(m_Data); }
    }

    static EPartyType TypeOf(bool isPrivate) => isPrivate ? EPartyType.PrivateRoom : EPartyType.Squad;
}
