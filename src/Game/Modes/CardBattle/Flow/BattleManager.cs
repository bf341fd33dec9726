using PawBrawl.App.Boot;
using PawBrawl.App.Cameras;
using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Input;
using PawBrawl.Modes.CardBattle.Cards;
using PawBrawl.Modes.CardBattle.Hud;
using PawBrawl.Modes.CardBattle.Teams;

namespace PawBrawl.Modes.CardBattle.Flow;

/// <summary>Sets the scene's battle up, of the kind that the exchange table asks for, and owns it.</summary>
public sealed class BattleManager : TQBehaviourPersistantSingleton<BattleManager>
{
    /// <summary>Under this key of the exchange table lies the team that the player has chosen.</summary>
    public const string c_TeamID = "TeamID";

    /// <summary>Under this one the species that the player has already seen beside his opponent.</summary>
    public const string c_OpponentTeam = "OpponentTeam";

    const float c_Slain = 1_000_000_000;
    const int c_OpponentBuddies = 4;

    [Setting] string m_DebugBuddiesTeamName = "Battle";

    SceneObject? m_GoalZones;

    /// <summary>Only for battles between two sides.</summary>
    public static event Action<BattleData>? OnBattleDataCreated;

    [Setting] public EBattleMode Mode { get; private set; } = EBattleMode.Raid;

    /// <summary>The computer also plays the local player's cards. To be set before the battle begins.</summary>
    [NotSetting] public bool PlaysItself { get; set; }

    /// <summary>Seconds between two cards that the computer plays in the local player's place.</summary>
    [NotSetting] public (float Min, float Max)? Pace { get; set; }

    /// <summary>The computer plays no cards for the other side yet.</summary>
    [NotSetting] public bool IsRivalWaiting { get; set; }

    public BattleData? BattleData { get; private set; }
    public BattlePlayerData? LocalPlayerData { get; private set; }
    public BattleGameUI? BattleUI { get; private set; }

    protected override bool IsPersitantAcrossScene => false;

    protected override void OnCreate()
    {
        base.OnCreate();
        Mode = FSMState.ReadValue(EStateExchange.BattleMode, Mode);
    }

    protected override void OnStart()
    {
        base.OnStart();
        FirstVisit.Begin();
        CameraManager.SwapCamera(Mode == EBattleMode.PVP ? ECameraType.StaticBattlePVP : ECameraType.StaticBattleRaid, cut: true);
        BattleUI = GameManager.Instance.Live()?.GameCanvas.Live()?.Object.Find(nameof(BattleGameUI))?.Get<BattleGameUI>();
        m_GoalZones = Object.Find("GoalZones");
        if (Mode == EBattleMode.Raid) CreateBattleData();
        else if (Mode == EBattleMode.PVP) CreatePVPBattleData();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Main.CanCheatGame() && BattleData != null) HearCheats(World.Get<InputDevices>(), BattleData);
    }

    protected override void OnDestroyed()
    {
        BattleData?.Forget();
        base.OnDestroyed();
    }

    void CreateBattleData()
    {
        SetLocalPlayer(BattleData = new(Mode));
        BattleData.SetBoss(new() { DisplayName = nameof(EBoss.Direverid), Species = EBoss.Direverid });
    }

    void CreatePVPBattleData()
    {
        SetLocalPlayer(BattleData = new(Mode));
        var opponent = BattleData.SetPlayer(false, DataManager.GetPlayerTeams(DataManager.AIPlayerID).Select(static team => team.ID).FirstOrDefault(), m_DebugBuddiesTeamName);
        if (opponent.Deck.Buddies.Count == 0) FillDeck(opponent);
        m_GoalZones.Live()?.SetActive(true);
        OnBattleDataCreated?.Invoke(BattleData);
    }

    void SetLocalPlayer(BattleData battle)
    {
        LocalPlayerData = battle.SetPlayer(true, FSMState.ReadValue<string?>(c_TeamID, null), m_DebugBuddiesTeamName);
        if (LocalPlayerData.Deck.Buddies.Count == 0) TakeAnyTeam(LocalPlayerData.Deck);
        if (BattleUI != null) BattleUI.BattlePlayerData = LocalPlayerData;
    }

    /// <summary>With an empty team nobody could do anything until time is up: the first that has somebody goes, or else whoever the player has.</summary>
    static void TakeAnyTeam(PlayerBuddyCardDeckData deck)
    {
        var team = DataManager.MyPlayerTeams.Select(static team => DataManager.GetTeamBuddies(team.ID)).FirstOrDefault(static buddies => buddies.Count > 0);
        foreach (var buddy in team ?? DataManager.MyPlayerBuddies) deck.Add(buddy);
    }

    /// <summary>The computer owns no buddies: it meets everybody with others, so that no battle is won against an empty field.</summary>
    static void FillDeck(BattlePlayerData opponent)
    {
        var species = Enumerable.Range(0, (int)EBuddy.Count).Select(static species => (EBuddy)species).ToList();
        species.Randomize();
        var seen = FSMState.ReadValue<EBuddy[]>(c_OpponentTeam, []);
        FSMState.WriteValue(c_OpponentTeam, Array.Empty<EBuddy>());
        foreach (var drawn in seen.Union(species).Take(c_OpponentBuddies)) opponent.Deck.Add(DataManager.CreateRandomBuddy(drawn, opponent.PlayerID, 0));
    }

    /// <summary>D new cards, M full ultimate, K slays the boss, T ends the time (with Shift, ten seconds are left), H hurts the other side.</summary>
    void HearCheats(InputDevices keys, BattleData battle)
    {
        bool isShift = keys.IsHeld(EKey.LeftShift) || keys.IsHeld(EKey.RightShift);
        if (keys.WentDown(EKey.D)) LocalPlayerData?.DrawCards(ignoreReplenishMeter: true);
        if (keys.WentDown(EKey.M)) LocalPlayerData?.Team.CheatFillUltimateMeter();
        if (keys.WentDown(EKey.K)) battle.RaidBoss?.TakeDamage(c_Slain);
        if (keys.WentDown(EKey.T)) battle.CheatTimer(TimeSpan.FromSeconds(isShift ? 10 : 0));
        if (!keys.WentDown(EKey.H) || battle.Teams.Count < 2) return;
        for (int i = keys.IsHeld(EKey.LeftShift) ? 3 : 1; i > 0; i--) battle.Teams[1].TakeDamage(1);
    }
}
