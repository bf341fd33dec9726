using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Photos;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Seats;

/// <summary>One seat of a match: who sits there, for which team, and what he fights with. The host writes it, every peer reads it.</summary>
public sealed partial class NetworkPlayerStatus : TQNetworker, ISeat
{
    static readonly List<NetworkPlayerStatus> s_NetworkPlayerStatusList = [];

    public delegate void OnChangedBuddiesEvt(FriendlyID buddy1, string skin1, FriendlyID buddy2, string skin2, FriendlyID buddy3, string skin3);

    public event Action<string>? OnChangedPlayerNameEvt, OnChangedPlayfabIDEvt;
    public event Action<bool>? OnChangedIsReadyEvt;
    public event Action<FriendlyID>? OnChangedUltimateEvt, OnChangedWeaponEvt;
    public event OnChangedBuddiesEvt? ChangedBuddies;
    public event Action<Sprite?>? OnAvatarThumbnailChangedEvt;

    [Networked(Cap = 32, Changed = nameof(OnChangedPlayerName))] public partial string PlayerName { get; set; }
    [Networked(Cap = 36, Changed = nameof(OnChangedPlayFabID))] public partial string PlayFabID { get; set; }
    [Networked(Cap = 36)] public partial string TarvoID { get; set; }
    [Networked(Cap = 36)] public partial string EntityID { get; set; }
    [Networked] public partial EPawBrawlTeam Team { get; set; }
    [Networked(Changed = nameof(OnChangedIsReady))] public partial bool IsReady { get; set; }
    [Networked] public partial bool IsBot { get; set; }
    [Networked] public partial int BattleCount { get; set; }

    /// <summary>From about -50 to 50. A bot has that of players who are as good; the gentlest ones are far below.</summary>
    [Networked(Step = 0.001f)] public partial float Rating { get; set; }
    [Networked(Cap = 32, Changed = nameof(OnChangedUltimate))] public partial string Ultimate { get; set; }
    [Networked(Cap = 32, Changed = nameof(OnChangedWeapon))] public partial string Weapon { get; set; }
    [Networked(Cap = 32, Changed = nameof(OnChangedBuddies))] public partial string Buddy1 { get; set; }
    [Networked(Cap = 32, Changed = nameof(OnChangedBuddies))] public partial string BuddySkin1 { get; set; }
    [Networked(Cap = 32, Changed = nameof(OnChangedBuddies))] public partial string Buddy2 { get; set; }
    [Networked(Cap = 32, Changed = nameof(OnChangedBuddies))] public partial string BuddySkin2 { get; set; }
    [Networked(Cap = 32, Changed = nameof(OnChangedBuddies))] public partial string Buddy3 { get; set; }
    [Networked(Cap = 32, Changed = nameof(OnChangedBuddies))] public partial string BuddySkin3 { get; set; }

    /// <summary>What the avatar wears: the piece's name and, after a line, its colour; either may be missing.</summary>
    [Networked(Cap = 13, TextCap = 48, Changed = nameof(OnChangedSkin))] public partial NetworkMap<EAvatarSkinBodyPart, string> SkinItemsData { get; }
    [Networked(Cap = 64)] public partial string CurrentNameCardID { get; set; }
    [Networked] public partial int Level { get; set; }
    [Networked] public partial int RewardedCrystals { get; set; }
    [Networked] public partial int RewardedCrystalsBonus { get; set; }

    /// <summary>He has hardly taken part in the fight, so it pays him nothing.</summary>
    [Networked] public partial bool WasIdle { get; set; }

    public PlayerRef Player => Network!.InputAuthority;

    /// <summary>His rivals are as gentle as they get.</summary>
    public bool IsBeginner => BattleCount <= c_Beginnings;

    /// <summary>Who fights for this seat. None before the battle.</summary>
    public VoduzNetworker? VoduzNetworker => VoduzNetworker.Players.FirstOrDefault(avatar => avatar.Network!.InputAuthority == Network!.InputAuthority);

    /// <summary>What the avatar and each buddy have done; the host writes it.</summary>
    public IReadOnlyDictionary<EUnitType, NetworkedStats> StatsDict { get; private set; } = new Dictionary<EUnitType, NetworkedStats>();

    /// <summary>How to dress the avatar. None until the host knows what the player brings.</summary>
    public AvatarSkinConfigData? SkinConfigData { get; private set; }

    /// <summary>On the host: its player went in the middle of the fight, and a bot goes on for him.</summary>
    [NotSetting] public bool HasLeft { get; private set; }

    /// <summary>On the host: the others have waited for him until their time was up. They do not do so again.</summary>
    [NotSetting] public bool IsLate { get; set; }

    /// <summary>It is known what the player brings.</summary>
    public bool IsFilled => SkinConfigData != null;

    /// <summary>The avatar's portrait, taken by this program.</summary>
    [NotSetting] public Sprite? AvatarThumbnail
    {
        get;
        set
        {
            field = value;
            OnAvatarThumbnailChangedEvt?.Invoke(value);
        }
    }

    /// <summary>How reports name him.</summary>
    public string Identification => IsBot ? "bot-" + PlayerName : PlayFabID;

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
    public static NetworkPlayerStatus? GetLocalNetworkPlayerStatus() => PawBrawlRunner.Runner is { IsPlayer: true } runner ? GetNetworkPlayerStatus(runner.LocalPlayer) : null;

    public static List<NetworkPlayerStatus> GetNetworkPlayerStatusFromTeam(EPawBrawlTeam team) => s_NetworkPlayerStatusList.FindAll(s => s.Team == team);

    public Dictionary<EUnitType, BuddySlot> GetBuddiesTeam() => new()
    {
        [EUnitType.Buddy1] = new(Buddy1, BuddySkin1), [EUnitType.Buddy2] = new(Buddy2, BuddySkin2), [EUnitType.Buddy3] = new(Buddy3, BuddySkin3),
    };

    /// <summary>For the host: the player has left.</summary>
    /// <param name="isInFight">Then he is still the one who loses by it. Whose line broke before it had no part in it.</param>
    public void HandToBot(bool isInFight) => (IsBot, HasLeft) = (true, isInFight);

    /// <summary>Shows who sits here in the waiting room. False as long as that cannot be.</summary>
    public bool CreateAvatarRenderState() => PBPlayAppState.Instance?.StateMachine?.TopState is IWaitingRoomStage room && room.CheckCreateAvatarRendererState(this);

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        s_NetworkPlayerStatusList.Add(this);
        ISeat.Taken.Add(this);
        var stats = Object.GetAll<NetworkedStats>(includeInactive: true);
        StatsDict = Enumerable.Range(0, stats.Count).ToDictionary(i => (EUnitType)i, i => stats[i]);
    }

    protected override void DespawnedCommon()
    {
        base.DespawnedCommon();
        s_NetworkPlayerStatusList.Remove(this);
        ISeat.Taken.Remove(this);
    }

    void OnChangedPlayerName() => OnChangedPlayerNameEvt?.Invoke(PlayerName);
    void OnChangedPlayFabID() => OnChangedPlayfabIDEvt?.Invoke(PlayFabID);
    void OnChangedIsReady() => OnChangedIsReadyEvt?.Invoke(IsReady);
    void OnChangedUltimate() => OnChangedUltimateEvt?.Invoke(Ultimate);
    void OnChangedWeapon() => OnChangedWeaponEvt?.Invoke(Weapon);
    void OnChangedBuddies() => ChangedBuddies?.Invoke(Buddy1, BuddySkin1, Buddy2, BuddySkin2, Buddy3, BuddySkin3);

    void OnChangedSkin()
    {
        if (SkinItemsData.Count == 0) return;
        var worn = new Dictionary<EAvatarSkinBodyPart, SkinData>();
        foreach (var (part, text) in SkinItemsData)
        {
            var piece = SkinDataNetworked.Read(part, text);
            worn[part] = new(part, piece.SkinItemID, piece.Color);
        }
        var config = SkinConfigData = new(worn);
        if (World.Options.Headless) return;
        WaitingRoomAvatarSpawnManager.AddAvatarToSpawn(this);
        PhotoBooth.CreateAvatarPhotoBooth(config, portrait => { if (this != null && portrait != null) AvatarThumbnail = portrait; });
    }
}
