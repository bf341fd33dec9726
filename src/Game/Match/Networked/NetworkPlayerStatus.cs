using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Sparring;
using PawBrawl.Match.Tools;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Networked;

/// <summary>One seat of a match: who sits there, for which team, and what he fights with. The host writes it, every peer reads it.</summary>
public sealed partial class NetworkPlayerStatus : TQNetworker
{
    static readonly List<NetworkPlayerStatus> s_NetworkPlayerStatusList = [];

    public event Action<bool>? OnChangedIsReadyEvt;

    [Networked(Cap = 32)] public partial string PlayerName { get; set; }
    [Networked(Cap = 32)] public partial string PlayFabID { get; set; }
    [Networked(Cap = 32)] public partial string TarvoID { get; set; }
    [Networked(Cap = 32)] public partial string EntityID { get; set; }
    [Networked] public partial EPawBrawlTeam Team { get; set; }
    [Networked(Changed = nameof(OnChangedIsReady))] public partial bool IsReady { get; set; }
    [Networked] public partial bool IsBot { get; set; }
    [Networked] public partial int BattleCount { get; set; }
    [Networked(Step = 0.001f)] public partial float Rating { get; set; }
    [Networked(Cap = 32)] public partial string Ultimate { get; set; }
    [Networked(Cap = 32)] public partial string Weapon { get; set; }
    [Networked(Cap = 32)] public partial string Buddy1 { get; set; }
    [Networked(Cap = 32)] public partial string BuddySkin1 { get; set; }
    [Networked(Cap = 32)] public partial string Buddy2 { get; set; }
    [Networked(Cap = 32)] public partial string BuddySkin2 { get; set; }
    [Networked(Cap = 32)] public partial string Buddy3 { get; set; }
    [Networked(Cap = 32)] public partial string BuddySkin3 { get; set; }
    [Networked(Cap = 64)] public partial string CurrentNameCardID { get; set; }
    [Networked] public partial int Level { get; set; }
    [Networked] public partial int RewardedCrystals { get; set; }
    [Networked] public partial int RewardedCrystalsBonus { get; set; }

    /// <summary>Who fights for this seat. None before the battle.</summary>
    public VoduzNetworker? VoduzNetworker => VoduzNetworker.Players.FirstOrDefault(avatar => avatar.Network!.InputAuthority == Network!.InputAuthority);

    /// <summary>What the avatar and each buddy have done; the host writes it.</summary>
    public IReadOnlyDictionary<EUnitType, NetworkedStats> StatsDict { get; private set; } = new Dictionary<EUnitType, NetworkedStats>();

    /// <summary>On the host: takes a seat for a player or a bot.</summary>
    /// <param name="before">Runs before the seat is known to anybody.</param>
    public static NetworkPlayerStatus? SpawnPlayerStatus(NetworkRunner runner, PlayerRef player, Action<NetworkPlayerStatus>? before = null)
    {
        if (PawBrawlRessourcesHelper.LoadNetworker<SceneObject>("NetworkPlayerStatus") is not { } template) return null;
        var seat = runner.Spawn(template, input: player, before: (_, o) =>
        {
            var status = o.Get<NetworkPlayerStatus>()!;
            status.Team = EPawBrawlTeam.None;
            before?.Invoke(status);
        });
        runner.SetPlayerObject(player, seat);
        return seat.Get<NetworkPlayerStatus>();
    }

    /// <summary>All seats, as they were taken.</summary>
    public static NetworkPlayerStatus[] GetAllNetworkPlayerStatus() => [.. s_NetworkPlayerStatusList];

    public static NetworkPlayerStatus? GetNetworkPlayerStatus(PlayerRef player) => s_NetworkPlayerStatusList.Find(s => s.Network!.InputAuthority == player);

    /// <summary>The seat of the player at this program.</summary>
    public static NetworkPlayerStatus? GetLocalNetworkPlayerStatus() => PawBrawlRunner.Runner is { } runner ? GetNetworkPlayerStatus(runner.LocalPlayer) : null;

    public static List<NetworkPlayerStatus> GetNetworkPlayerStatusFromTeam(EPawBrawlTeam team) => s_NetworkPlayerStatusList.FindAll(s => s.Team == team);

    public Dictionary<EUnitType, BuddySlot> GetBuddiesTeam() => new()
    {
        [EUnitType.Buddy1] = new(Buddy1, BuddySkin1), [EUnitType.Buddy2] = new(Buddy2, BuddySkin2), [EUnitType.Buddy3] = new(Buddy3, BuddySkin3),
    };

    /// <summary>How reports name him.</summary>
    public string Identification => IsBot ? "bot-" + PlayerName : PlayFabID;

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        s_NetworkPlayerStatusList.Add(this);
        var stats = Object.GetAll<NetworkedStats>(includeInactive: true);
        StatsDict = Enumerable.Range(0, stats.Count).ToDictionary(i => (EUnitType)i, i => stats[i]);
    }

    /// <summary>Everybody fights with the same until loadouts are read from the services.</summary>
    protected override void SpawnedRemote()
    {
        base.SpawnedRemote();
        PlayerName = BotNameRSD.GetRandomBotName();
        (Weapon, Ultimate) = (SparringMatch.c_Hammer, nameof(EUltimate.Aegis));
        (Buddy1, Buddy2, Buddy3) = (nameof(EBuddy.Ridev), nameof(EBuddy.Vuzizo), nameof(EBuddy.Reduruza));
        if (Team == EPawBrawlTeam.None) Team = ServerNetworker.FindTeam();
        IsReady = true;
    }

    protected override void DespawnedCommon()
    {
        base.DespawnedCommon();
        s_NetworkPlayerStatusList.Remove(this);
    }

    void OnChangedIsReady() => OnChangedIsReadyEvt?.Invoke(IsReady);
}
