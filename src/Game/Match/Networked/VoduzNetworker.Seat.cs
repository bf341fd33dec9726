using PawBrawl.Match.Bots;
using PawBrawl.Match.Control;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Seats;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Networked;

/// <summary>Whose avatar it is, and what counts for him in the match.</summary>
public sealed partial class VoduzNetworker
{
    int? m_AFKStartTime;

    public event Action? OnKillCountChange;

    /// <summary>Its player has left; from now on it is a bot's. On every peer.</summary>
    public event Action? OnPlayerDisconnected;

    [Networked] public partial int PlayerNumber { get; set; }

    /// <summary>Who steers it; to be set before the spawn.</summary>
    [Networked] public partial EPBControllerPilot ControllerPilot { get; set; }
    [Networked(Changed = nameof(RefreshKillCount))] public partial int Kill { get; set; }

    /// <summary>Who knocked it out last.</summary>
    [Networked] public partial PlayerRef AttackerPlayerRef { get; set; }

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All, OnTick = true)] public partial void RPC_PlayerDisconnected();

    /// <summary>The seat it fights for. None outside of a match.</summary>
    public NetworkPlayerStatus? NetworkPlayerStatus => NetworkPlayerStatus.GetNetworkPlayerStatus(Network!.InputAuthority);

    public override string ShownName => NetworkPlayerStatus.Live() is { PlayerName.Length: > 0 } seat ? seat.PlayerName : UnitName;

    /// <summary>The avatar of a player; of the one at this program without a number.</summary>
    public static VoduzNetworker? GetPlayerFromRef(PlayerRef? player) =>
        player is { } wanted ? s_Players.Find(avatar => avatar.GetPlayerRef() == wanted.PlayerId) : MainPlayer;

    /// <summary>For the host, once: a bot steers it from now on.</summary>
    public void LetBotSteer()
    {
        if (this != null) VoduzManager.ComponentContainer.AddTQComponent<VoduzBotApp>().SetupVoduzBotApp(this);
    }

    /// <summary>For the host: a bot fights on for its player. It keeps score, buddies and place; its player's absence counts against him.</summary>
    public void ReplaceAsBot()
    {
        ControllerPilot = EPBControllerPilot.InputBot;
        if (NetworkPlayerStatus is not { IsBot: false } seat) return;
        seat.IsBot = true;
        // Nobody sets out before the others see him.
        if (ServerNetworker.Instance.Live() is { IsPreparing: true } match) match.OnAllPlayerReady += LetBotSteer;
        else LetBotSteer();
        m_AFKStartTime = MatchTime;
        if (GameplayEventsManager.Instance.Live() is { } events) events.OnEndGame += AddAFKTime;
    }

    void RefreshKillCount() => OnKillCountChange?.Invoke();

    void ReceivePlayerDisconnected()
    {
        TQLog.Info($"Player {UnitName} Disconnected");
        if (HasStateAuthority) ReplaceAsBot();
        OnPlayerDisconnected?.Invoke();
    }

    void AddAFKTime()
    {
        GameplayEventsManager.Instance!.OnEndGame -= AddAFKTime;
        if (m_AFKStartTime is { } since) PerformanceTracker?.Add(EPTStat.DurationAFK, MatchTime - since, reportToVoduzMaster: false);
    }

    /// <summary>Whole seconds since the session began.</summary>
    int MatchTime => (int)(Runner!.Tick * Runner.DeltaTime);
}
