using System.Numerics;
using PawBrawl.Data.Saves;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Fighters;
using PawBrawl.Modes.ActionWorld.Capture.Hud;
using PawBrawl.Modes.ActionWorld.Capture.States;

namespace PawBrawl.Modes.ActionWorld.Capture;

/// <summary>
/// Catching one wild creature. The avatar comes near, a small game follows, the creature is touched or the swing misses, and
/// so on until it has no strength left, or the player no tries. A creature that the net cannot hold strikes back instead.
/// </summary>
public sealed partial class Capture : TQBehaviour
{
    const int c_DebugTries = 1000;

    int m_BonusPoints;
    float m_BuddyCapturePoint = 1;
    bool m_Stoped;

    /// <summary>The one that is running; there is never a second.</summary>
    public static Capture? Current { get; private set; }

    public CaptureUI CaptureUI { get; private set; } = null!;
    public VoduzManager Voduz { get; private set; } = null!;
    public BuddyManager Buddy { get; private set; } = null!;
    public CaptureNet Net { get; private set; } = null!;
    public DynamicFSM StateMachine { get; private set; } = null!;
    public EDifficultyQTE Difficulty { get; private set; }

    /// <summary>The games that may come.</summary>
    public IReadOnlyList<ECaptureQTE> QTEAvailableTab { get; private set; } = [];

    /// <summary>Each makes all hits stronger.</summary>
    public int BonusPoints => m_BonusPoints;

    /// <summary>The net in hand cannot hold the creature.</summary>
    public bool IsImpossible { get; private set; }

    [NotSetting] public int TryCount { get; set; } = 1;

    /// <summary>The net has swung at the creature: one of those that are counted is used up.</summary>
    public bool HasUsedANet { get; private set; }

    /// <summary>Strength that the creature has left.</summary>
    public float BuddyCapturePoint => m_BuddyCapturePoint;

    /// <summary>Called once, right after it was made.</summary>
    public void Initialize(BuddyManager buddy, CaptureUI captureUI, bool isImpossible)
    {
        Current = this;
        (Voduz, Buddy, Net, CaptureUI, IsImpossible) = (VoduzManager.Player!, buddy, VoduzManager.Player!.CaptureNet!, captureUI, isImpossible);
        TakeWorld();
        InitCaptureParameters();
        InitStateMachine();
        InitCaptureUI();
        StateMachine.SetState(ECaptureState.VoduzCome);
    }

    /// <summary>For developers: these games only, so hard, and as often as wanted.</summary>
    public void InitializeDebug(BuddyManager buddy, CaptureUI captureUI, IReadOnlyList<ECaptureQTE> captureList, EDifficultyQTE difficulty)
    {
        Initialize(buddy, captureUI, isImpossible: false);
        (QTEAvailableTab, Difficulty, TryCount) = (captureList, difficulty, c_DebugTries);
        InitCaptureUI();
    }

    public void UseCaptureBonus(int bonusValue) => m_BonusPoints += bonusValue;

    /// <summary>A game was won.</summary>
    public void AddCapturePointDamage(bool isPerfect)
    {
        var rules = SettingsRSD.Instance;
        m_BuddyCapturePoint -= (isPerfect ? rules.CapturePerfectMultiplier : rules.CaptureDefaultMultiplier) * Net.Ability * (rules.CaptureBonusMultiplier * m_BonusPoints + 1);
    }

    /// <summary>Shows what that has taken; it runs out when the net touches.</summary>
    public void ActiveLifeBarUIFeedback(bool isPerfect)
    {
        CaptureUI.LifeBar.Life = m_BuddyCapturePoint;
        CaptureUI.LifeBar.ChangeColorLastLifeBar(isPerfect);
    }

    /// <summary>However often it swings, and not for a creature that it cannot hold.</summary>
    public void UseNet()
    {
        if (HasUsedANet || IsImpossible) return;
        HasUsedANet = true;
        Net.UseUp();
    }

    /// <summary>Goes on after a game; one that was lost has taken its try already.</summary>
    public void UpdateState(bool success) => StateMachine.ChangeState(
        success ? m_BuddyCapturePoint > 0 ? ECaptureState.BuddyTouched : ECaptureState.BuddyCaptured
        : TryCount < 1 ? ECaptureState.BuddyEscaped : ECaptureState.BuddyMissed);

    public void FadeOutUI() => CaptureUI.FadeOut();

    /// <summary>Gives the world back.</summary>
    public void StopCapture()
    {
        if (m_Stoped) return;
        if (HasUsedANet)
        {
            Net.TakeFromBag();
            ProgressionSave.ApplySave();
        }
        GiveWorldBack();
        Object.Destroy();
        VoduzManager.FireCaptureEnd();
    }

    /// <summary>An effect over the screen; places count from its middle. None where there is no screen or no such effect.</summary>
    public SceneObject? CreateFX(string path, Vector2 place, float turn = 0, float spreadX = 0, float spreadY = 0) =>
        AssetLoader.LoadAsset<SceneObject>(EBundle.ActionWorld, path) is { } template ? CaptureUI.Object.GetAbove<ActionWorldGameUI>()?.CreateFX(template, place.X, place.Y, turn, spreadX, spreadY) : null;

    /// <summary>Puts the creature's face on every picture of an element.</summary>
    public void ShowBuddy(Area? element)
    {
        if (element == null) return;
        var face = BuddyResourcesHelper.GetBuddyZoomed(Buddy.BuddyType.ToString());
        foreach (var picture in element.Object.GetAll<Image>(includeInactive: true))
            if (picture.Sprite != null) picture.Sprite = face;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!m_Stoped) UpdateWorld();
    }

    /// <summary>Also when the land is left in the middle of it.</summary>
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (ReferenceEquals(Current, this)) Current = null;
        if (!m_Stoped) GiveWorldBack();
        if (CaptureUI.Live()?.Fleeing.Live() is { } fleeing) fleeing.OnValidated -= OnFleeing;
    }

    void InitCaptureParameters()
    {
        int age = Buddy.Stats!.Age;
        TryCount = CaptureTryCountRSD.GetTryCount(Buddy.BuddyData?.SpawnRate ?? 1) + Net.TryCount;
        m_BuddyCapturePoint = SettingsRSD.Instance.CapturePointLifeMultiplier * age;
        Difficulty = Net.GetDifficultyForBuddy(age);
        QTEAvailableTab = [.. Enumerable.Range(0, (int)ECaptureQTE.Count).Select(static game => (ECaptureQTE)game)];
    }

    void InitStateMachine()
    {
        StateMachine = new DynamicFSM("CaptureStateMachine");
        StateMachine.SetDefaultOption(FSM.EQueue.Clear);
        StateMachine.SetDefaultOption(FSM.EStack.Replace);
        StateMachine.SetDefaultOption(FSM.EExit.DoNothing);
        foreach (var state in (CaptureState[])
            [new CaptureStateVoduzCome(this), new CaptureStateBuddyDodge(this), new CaptureStateQTE(this), new CaptureStateBuddyTouched(this), new CaptureStateBuddyReact(this),
                new CaptureStateBuddyCaptured(this), new CaptureStateBuddyEscaped(this), new CaptureStateBuddyMissed(this), new CaptureStateBuddyAttack(this)])
            StateMachine.RegisterState(state);
        ComponentContainer.AddExistingTQComponent(StateMachine);
    }

    void InitCaptureUI()
    {
        CaptureUI.SetBuddyStats(Buddy.Stats!);
        CaptureUI.SetDifficulty(Difficulty);
        var life = CaptureUI.LifeBar;
        life.ResetLifeBarFillAmount();
        (life.LifeMax, life.Life, life.SlotNbr) = (m_BuddyCapturePoint, m_BuddyCapturePoint, m_BuddyCapturePoint);
        if (IsImpossible) return;
        if (CaptureUI.CaptureNetCount is { } count) count.TryCount = TryCount;
        if (CaptureUI.Fleeing is not { } fleeing) return;
        fleeing.OnValidated -= OnFleeing;
        fleeing.OnValidated += OnFleeing;
    }

    /// <summary>The player gives up. Who has won already keeps the creature.</summary>
    void OnFleeing()
    {
        if (m_BuddyCapturePoint <= 0) return;
        FadeOutUI();
        StateMachine.ChangeState(ECaptureState.BuddyEscaped);
    }
}
