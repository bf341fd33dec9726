using System.Globalization;
using PawBrawl.App.Cameras;
using PawBrawl.App.Flow;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Graphics.Cameras;
using PawBrawl.Engine.Input;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Control;
using PawBrawl.Match.Fighters.Passives;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Hud.Displays;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Skills.Pickups;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Summoning;
using PawBrawl.Match.Units;
using PawBrawl.Online.Analytics;
using PawBrawl.Tutorials.Level.Steps;
using PawBrawl.Tutorials.Menus;

namespace PawBrawl.Tutorials.Level;

/// <summary>
/// Directs the training arena. Its steps run one after the other in a machine of their own; they ask here for what stands in the
/// arena, group by group, and for the controls that the player may use.
/// </summary>
public sealed partial class PBLevelFTUEManager : TQBehaviour
{
    const int c_PlayerLife = 80;

    /// <summary>Where the player stands in the picture, 0 top, 1 bottom: lower than in a match, as the way leads up and what he is sent to must not lie behind the task.</summary>
    const float c_PlayerAt = 0.64f;

    const string c_DateFormat = "yyyy-MM-dd HH:mm:ss", c_Cheats = "FTUELevel";

    readonly DynamicFSM m_FSM = new("LevelFTUE");
    double m_StartTimestamp;

    /// <summary>The group before the present one, the present one, or the next.</summary>
    public enum Incrementation { Previous = -1, Current = 0, Next = 1 }

    /// <summary>None outside of the training arena.</summary>
    public static PBLevelFTUEManager? Instance { get; private set; }

    /// <summary>The player's avatar, once it has come.</summary>
    public VoduzNetworker? UserPlayer { get; private set; }

    /// <summary>What speaks to the player and points at things.</summary>
    public PBLevelFTUEMenuState FTUEMenuState { get; private set; } = null!;

    /// <summary>The step that the player is at; none before the first.</summary>
    public EPBLevelFTUESubState? Step => m_FSM.TopStateReference as EPBLevelFTUESubState?;

    /// <summary>For the host: a bot with this effect hardly moves or hurts.</summary>
    public static void SetBotPassiveEffect(VoduzNetworker? bot) => PassiveEffectManager.ApplyPassiveEffect(bot, EPassiveEffect.BotFTUE, double.MaxValue);

    /// <summary>A rival is ready.</summary>
    /// <param name="targetLife">-1 for as much as it has.</param>
    public static void AddBot(int targetLife, VoduzNetworker bot)
    {
        SetBotPassiveEffect(bot);
        if (targetLife >= 0) ChangeVoduzMaxLife(targetLife, bot);
    }

    public static void Killbots(IEnumerable<VoduzNetworker> bots)
    {
        foreach (var bot in bots)
            if (bot is { InNetworkPipeline: true }) bot.Life = 0;
    }

    /// <summary>Without the number that floats up when a fighter loses life.</summary>
    public static void ChangeVoduzMaxLife(int life, VoduzNetworker target)
    {
        if (PopupTextManager.Instance.Live() is { } texts)
        {
            texts.DisableDamagePopup = true;
            CoroutineManager.DelayOneFrame(() => { if (texts != null) texts.DisableDamagePopup = false; });
        }
        target.ChangeMaxLife(life);
    }

    public void RecallBuddiesofPlayer() => UserPlayer.Live()?.RecallAllBuddies();

    /// <summary>All is learnt: on to the lobby.</summary>
    public void FTUEEnded()
    {
        PickupManager.SetPickupDespawn(noDespawn: false);
        Remember("");
        PBFTUEManager.EndFTUEStep(FTUEType.Level);
        AmplitudeAnalytics.Instance.SendFTUECompleted(World.Clock.SinceSceneLoad - m_StartTimestamp);
        if (AppsFlyerManager.IsInstanciated) AppsFlyerManager.Instance.SendOnTutorialComplete(success: true);
        SFXManager.PlayGameplayMusic();
    }

    /// <summary>For developers.</summary>
    public void CheatFTUESkipStep()
    {
        if (m_FSM.TopState is not PBLevelFTUESubState step) return;
        TQLog.Info($"{step.Reference} FTUE Step was skipped");
        step.SkipState();
    }

    /// <summary>For developers.</summary>
    public void CheatFTUEEnd()
    {
        TQLog.Info(" [CHEAT CODE] End Level FTUE ( C + E )");
        FTUEEnded();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (Instance != null)
        {
            Object.Destroy();
            return;
        }
        Instance = this;
        FTUEMenuState = PBFTUEInstructionMenuState.Begin<PBLevelFTUEMenuState>(this, "FTUEMenu");
        m_FSM.SetDefaultOption(FSM.EQueue.Push);
        m_FSM.SetDefaultOption(FSM.EStack.Replace);
        m_FSM.SetDefaultOption(FSM.EExit.DoNothing);
        foreach (var step in LevelSteps.Make(this)) m_FSM.RegisterState(step);
        ComponentContainer.AddExistingTQComponent(m_FSM);
        if (PawBrawlGameManager.Instance.Live()?.MapRoot != null) InitObjectives();
        else PawBrawlGameManager.OnMapLoaded += InitObjectives;
        VoduzNetworker.OnNewVoduzSpawn += NewVoduzSpawned;
        PBPlayAppState.OnGameStart += GameStart;
        PickupManager.SetPickupDespawn(noDespawn: true);
        m_StartTimestamp = World.Clock.SinceSceneLoad;
        AmplitudeAnalytics.Instance.SendFTUEStarted(DateTime.Now.ToString(c_DateFormat, CultureInfo.InvariantCulture));
        AmplitudeAnalytics.Instance.SetInGameCollect(false);
        AddFTUECheat();
    }

    void AddFTUECheat()
    {
        PBCheatCodeManager.AddCheatCode(EGameScene.PBPlay, c_Cheats, "Skip step", (_, _) => CheatFTUESkipStep(), EKey.X);
        PBCheatCodeManager.AddCheatCode(EGameScene.PBPlay, c_Cheats, "End FTUE", (_, _) => CheatFTUEEnd(), EKey.E);
    }

    /// <summary>Also when the player leaves half-way: nothing of the lesson may reach his next match.</summary>
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (!ReferenceEquals(Instance, this)) return;
        Instance = null;
        PawBrawlGameManager.OnMapLoaded -= InitObjectives;
        VoduzNetworker.OnNewVoduzSpawn -= NewVoduzSpawned;
        PBPlayAppState.OnGameStart -= GameStart;
        PickupManager.SetPickupDespawn(noDespawn: false);
        AmplitudeAnalytics.Instance.SetInGameCollect(true);
        PBCheatCodeManager.RemoveCheatCode(EGameScene.PBPlay, c_Cheats, "");
        (PlayerControls.MayMove, PlayerControls.MayAttack, PlayerControls.IsSpokenTo) = (true, true, false);
    }

    void NewVoduzSpawned(VoduzNetworker avatar)
    {
        if (avatar.ControllerPilot != EPBControllerPilot.InputPlayer) return;
        VoduzNetworker.OnNewVoduzSpawn -= NewVoduzSpawned;
        UserPlayer = avatar;
        // The avatar wears blue in the lobby, and rivals are marked red.
        avatar.ChangeTeam(EPawBrawlTeam.Blue);
        avatar.Weapon = nameof(EVoduzWeapon.Hammer);
        // The buddies that the lessons are about, not those of the player's own team.
        avatar.SetBuddyTeams(new() { [EUnitType.Buddy1] = new(nameof(EBuddy.Ridev)), [EUnitType.Buddy2] = new(nameof(EBuddy.Vuzizo)), [EUnitType.Buddy3] = new(nameof(EBuddy.Reduruza)) });
        ChangeVoduzMaxLife(c_PlayerLife, avatar);
        if (NetworkTimer.Instance.Live() is { } clock) clock.TimerDisable = true;
    }

    void GameStart()
    {
        PBPlayAppState.OnGameStart -= GameStart;
        WithholdAll();
        if (CameraManager.CurrentVirtualCam.Live()?.Get<CameraFraming>() is { } framing) framing.ScreenY = c_PlayerAt;
        m_FSM.SetState(GoOnWhereHeWas() ?? EPBLevelFTUESubState.InstructionStart);
    }
}
