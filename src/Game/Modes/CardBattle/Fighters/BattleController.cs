using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Engine.Animation;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Walking;
using PawBrawl.Modes.CardBattle.Flow;
using PawBrawl.Modes.CardBattle.Skills;
using PawBrawl.Modes.CardBattle.Statuses;
using PawBrawl.Modes.CardBattle.Teams;

namespace PawBrawl.Modes.CardBattle.Fighters;

/// <summary>A fighter's body: it walks, fights and falls by itself, as its own machine of states has it.</summary>
public abstract class BattleController : TQBehaviour
{
    const string c_FSMReference = "CharacterBattleController", c_DeathFX = "FXs/DeathFX";

    protected Animator? m_Animator;
    protected Navigator? m_Navigator;
    protected BattleAnimationEventListener? m_AnimationEvents;

    BattleCharacterData? m_BattleCharacterData;
    FighterShine? m_Shine;
    bool m_IsLeaving;

    /// <summary>A blow of its present animation lands, or is heard.</summary>
    public event Action? OnHitCalculation, OnPlaySFXTriggered;

    public Animator? Animator => m_Animator.Live();
    public Navigator? Navigator => m_Navigator;
    public SkillController SkillController { get; private set; } = null!;
    public StatusController StatusController { get; private set; } = null!;
    public bool CanMove { get; private set; } = true;

    /// <summary>What it does when it has nothing better to do; Count for those who walk.</summary>
    public abstract ECharacterBattleState DefaultState { get; }

    /// <summary>Attached right after its creation.</summary>
    public BattleCharacterData? BattleCharacterData
    {
        get => m_BattleCharacterData;
        set
        {
            OnPrepareBattleCharacterDataChange();
            m_BattleCharacterData = value;
            OnBattleCharacterDataChanged();
        }
    }

    protected FSM StateMachine { get; private set; } = null!;

    /// <summary>Leaves whatever it does. Once the battle has ended for it, it can only still fall.</summary>
    public void SetState(ECharacterBattleState state)
    {
        if (m_IsLeaving && state is not (ECharacterBattleState.Death or ECharacterBattleState.End)) return;
        m_IsLeaving |= state is ECharacterBattleState.Death or ECharacterBattleState.End or ECharacterBattleState.Victory;
        (StateMachine.TopState as App.Screens.GenericAppState)?.CloseImmediatly();
        StateMachine.SetState(state);
    }

    public void SetVictoryState() => SetState(ECharacterBattleState.Victory);

    /// <summary>Takes the fighter out of the battle, with a puff where it stood. Whoever comes second does nothing.</summary>
    internal void LeaveField(float scale)
    {
        if (Object.IsDying || IsDestroyed) return;
        if (BattleCharacterData is BattleBuddyData buddy && InGameBattleState.BattleData?.BattleArea is { } area && area.GetBattleBuddy(buddy.Buddy) == buddy) area.KillBuddy(buddy.Buddy);
        if (!World.Options.Headless && AssetLoader.LoadAsset<SceneObject>(EBundle.Battle, c_DeathFX) is { } effect) effect.Copy(Object.Position, effect.Rotation).LocalScale *= scale;
        Object.Destroy();
    }

    protected abstract void InitAnimator();
    protected abstract void InitNavigator();

    /// <summary>Registers the fighter's states and begins with the first.</summary>
    protected virtual void InitializeFSM()
    {
        StateMachine = new FSM(c_FSMReference);
        StateMachine.SetDefaultOption(FSM.EQueue.Push);
        StateMachine.SetDefaultOption(FSM.EStack.Replace);
        StateMachine.SetDefaultOption(FSM.EExit.DoNothing);
        StateMachine.Initialize();
        ComponentContainer.AddExistingTQComponent(StateMachine);
    }

    protected virtual void OnPrepareBattleCharacterDataChange()
    {
        if (m_BattleCharacterData == null) return;
        m_BattleCharacterData.OnTakeDamage -= OnTakeDamage;
        m_BattleCharacterData.OnDie -= OnDie;
        m_BattleCharacterData.Status.OnApplyStatus -= OnApplyStatus;
        m_BattleCharacterData.Status.OnDissipatedStatus -= StatusController.StopStatusFX;
        m_BattleCharacterData.OnCharacterSelectionChange -= OnSelected;
    }

    protected virtual void OnBattleCharacterDataChanged()
    {
        if (m_BattleCharacterData == null) return;
        Object.Tag = m_BattleCharacterData.Team.TeamIndex.ToString();
        CanMove = m_Navigator != null;
        if (m_Navigator != null) m_Navigator.MaxSpeed = m_BattleCharacterData.MovementSpeed;
        m_BattleCharacterData.OnTakeDamage += OnTakeDamage;
        m_BattleCharacterData.OnDie += OnDie;
        m_BattleCharacterData.Status.OnApplyStatus += OnApplyStatus;
        m_BattleCharacterData.Status.OnDissipatedStatus += StatusController.StopStatusFX;
        m_BattleCharacterData.OnCharacterSelectionChange += OnSelected;
    }

    /// <summary>Heard here and not in its states: for a frame between two of them nobody would listen.</summary>
    void OnApplyStatus(BaseStatusData status)
    {
        StatusController.LaunchStatusFX(status);
        if (status.Type == EStatusType.Stun) SetState(ECharacterBattleState.Stun);
    }

    void OnDie()
    {
        BattleCharacterData!.Team.TellDie(this as BuddyBattleController);
        SetState(ECharacterBattleState.Death);
    }

    protected virtual void OnTakeDamage(float damage)
    {
        // Who is healed is not hurt.
        if (damage < 0) return;
        m_Shine.Live()?.Flash();
        Play(EFmodEvent.Battle_OnTakeDamage1);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        InitAnimator();
        InitNavigator();
        SkillController = Object.GetOrAdd<SkillController>();
        StatusController = Object.GetOrAdd<StatusController>();
        if (m_AnimationEvents != null)
        {
            m_AnimationEvents.OnHit += OnHit;
            m_AnimationEvents.OnPlaySFX += OnPlaySFX;
        }
        BattleData.OnBattleEnd += OnBattleEnd;
        InitializeFSM();
        if (!World.Options.Headless) m_Shine = Object.Add<FighterShine>();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        m_BattleCharacterData?.Update(Object.Position, Object.Forward, World.Clock.Delta);
    }

    protected override void OnDestroyed()
    {
        BattleData.OnBattleEnd -= OnBattleEnd;
        if (m_AnimationEvents != null)
        {
            m_AnimationEvents.OnHit -= OnHit;
            m_AnimationEvents.OnPlaySFX -= OnPlaySFX;
        }
        OnPrepareBattleCharacterDataChange();
        base.OnDestroyed();
    }

    internal void Play(Guid sound)
    {
        if (FmodAudioPlayer.IsInstanciated) FmodAudioPlayer.Instance.PlaySound(sound, Object.Position);
    }

    void OnHit() => OnHitCalculation?.Invoke();
    void OnPlaySFX() => OnPlaySFXTriggered?.Invoke();
    void OnSelected(bool selected) => m_Shine.Live()?.Select(selected);
    void OnBattleEnd(BattleData battle, TeamBattleData winner) => SetState(ECharacterBattleState.End);
}
