/*
 * Chooses an avatar's target and passes its player's inputs on to the attack sub-states. Update
 * calls RefreshTarget at intervals, which takes the best-scored enemy unless aiming or tapping has
 * forced one, or forced none for a moment. An attack input first settles a pending change of
 * target and only then raises OnInputAttack. The lock freezes both target and sub-state, so
 * whoever takes it must release it. Enter and Exit attach and detach the input handlers as a pair.
 */
using System.Numerics;
using PawBrawl.App.Timing;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Fighters.Zones;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Fighters.States;

/// <summary>
/// An avatar that fights: it always has the best enemy in reach as its target, or the one its player aims at, and turns his
/// inputs into attacks.
/// </summary>
public sealed class VoduzFightingState : FightingState
{
    const float c_RefreshTarget = 0.1f, c_ForceNulltargetDuration = 0.2f;
    /// <summary>
    /// Any real score must be lower than c_NoScore to be chosen.
    /// </summary>
    const float c_NoScore = 1_000_000, c_TauntReach = 8;

    static readonly EPBType[] s_DefaultAvailableTarget = [EPBType.Crystal, EPBType.Avatar, EPBType.Buddy, EPBType.UnitSpecial];

    readonly DynamicFSM m_SubMachine = new("VoduzStatePawBrawl");
    /// <summary>
    /// One list reused by every search, so a search must not start while another still reads it.
    /// </summary>
    readonly List<EntityNetworker> m_Around = [];
    EPBType[] m_AvailableTarget = s_DefaultAvailableTarget;
    EntityNetworker? m_ForceTarget;
    Vector3 m_NoTargetAngle;
    /// <summary>
    /// Seconds left in which the target is held at none; m_NoTargetAngle counts only while this is
    /// above 0.
    /// </summary>
    float m_ForceNullTarget;
    bool m_LockState;

    internal event Action? OnInputAttack;

    public VoduzFightingState(VoduzNetworker voduz, FighterStateMachine stateMachine) : base(stateMachine)
    {
        Voduz = voduz;
        m_SubMachine.SetDefaultOption(FSM.EQueue.Clear);
        m_SubMachine.SetDefaultOption(FSM.EStack.Replace);
        m_SubMachine.SetDefaultOption(FSM.EExit.DoNothing);
        PushSubFsm(m_SubMachine);
    }

    public VoduzNetworker Voduz { get; }
    public EntityNetworker? Target { get; private set; }

    public EVoduzPawBrawlSubState CurrentState => m_SubMachine.TopStateReference as EVoduzPawBrawlSubState? ?? EVoduzPawBrawlSubState.None;

    /// <summary>Where the player aims while nobody is there.</summary>
    public Vector3? NoTargetAngle => m_ForceNullTarget > 0 ? m_NoTargetAngle : null;

    /// <summary>The player aims at somebody else than the target.</summary>
    public bool IsChangingTarget => m_ForceNullTarget > 0 && Target != null || m_ForceTarget != null && m_ForceTarget != Target;

    /// <summary>What it can do with its hands.</summary>
    internal void Register(VoduzPawBrawlSubState state) => m_SubMachine.RegisterState(state);

    public void ChangeState(EVoduzPawBrawlSubState state)
    {
        // Each change of sub-state turns ControlAngle on again, whatever the previous one left;
        // Navigator must exist by then.
        Voduz.Navigator!.ControlAngle = true;
        m_SubMachine.ChangeState(state);
    }

    /// <summary>The target stays until it is unlocked.</summary>
    public void LockState() => m_LockState = true;
    public void UnlockState() => m_LockState = false;

    /// <summary>
    /// Takes effect at the next refresh and outlasts Exit, since Enter does not restore the default
    /// kinds.
    /// </summary>
    public void SetTargetAvailable(EPBType[] types) => m_AvailableTarget = types;
    public static bool IsDangerousEnnemy(EPBType type) => type is EPBType.Avatar or EPBType.Buddy;
    public EntityNetworker? GetBestTargetOfType(EPBType[] types, float range) => GetNearestTarget(range, types);

    /// <summary>The best enemy within a distance; with an aim, only those near its direction.</summary>
    public EntityNetworker? GetNearestTarget(float withinDistance, EPBType[] types, Vector2? direction = null)
    {
        var position = Voduz.Object.Position;
        EntityNetworker? best = null;
        float bestScore = c_NoScore;
        ZoneDetector.Detect(position, withinDistance, m_Around);
        foreach (var entity in m_Around)
        {
            if (!IsValidTarget(entity, types) || entity.Team == Voduz.Team) continue;
            // Height counts here but not in IsWithin: an enemy 3 aside and 4 above is 5 away here
            // and 3 there.
            float distance = Vector3.Distance(position, entity.Object.Position);
            // The limit itself is out of range, and on equal scores the one found first stays.
            if (distance >= withinDistance || Score(entity, distance, direction) is not { } score || score >= bestScore) continue;
            (best, bestScore) = (entity, score);
        }
        return best;
    }

    /// <summary>It is there, of a wanted kind, and the avatar sees it.</summary>
    public bool IsValidTarget(EntityNetworker? entity, EPBType[]? types) =>
        entity != null && entity.InNetworkPipeline && entity.IsActiveForGameplay && (types == null || Array.IndexOf(types, entity.PBType) >= 0)
        && Voduz.PlayerVisibility.IsVisible(entity);

    public override void Enter()
    {
        base.Enter();
        UnlockState(); // an attack that was interrupted is never released
        ChangeState(EVoduzPawBrawlSubState.Attack);
        Voduz.OnActionInput += OnActionInput;
        Voduz.OnActionTargeting += OnActionTargeting;
        Voduz.OnActionReleaseTarget += OnActionReleaseTarget;
        Voduz.OnActionTapTarget += OnActionTapTarget;
    }

    public override void Exit()
    {
        base.Exit();
        Voduz.OnActionInput -= OnActionInput;
        Voduz.OnActionTargeting -= OnActionTargeting;
        Voduz.OnActionReleaseTarget -= OnActionReleaseTarget;
        Voduz.OnActionTapTarget -= OnActionTapTarget;
        // The limiter is keyed by this state, so its entry goes when the state ends.
        TimeLimiter.Clear(this);
    }

    public override void Update()
    {
        base.Update();
        // May end slightly below 0, which is why it is tested with > 0.
        if (m_ForceNullTarget > 0) m_ForceNullTarget -= World.Clock.Delta;
        if (TimeLimiter.IsNotLimited(c_RefreshTarget, this)) RefreshTarget();
    }

    void RefreshTarget()
    {
        // While locked, nothing below runs: a newly forced target waits, and the running sub-state
        // is not replaced by Attack.
        if (m_LockState || Voduz.GetSSAttack() is not { } attack) return;
        var candidate = GetNearestTarget(attack.Range, m_AvailableTarget);
        // A forced target is dropped for good once it is hidden, inactive, of an unwanted kind or
        // out of reach; automatic choice then resumes.
        if (!IsValidTarget(m_ForceTarget, m_AvailableTarget) || !IsWithin(m_ForceTarget!, attack.Range)) m_ForceTarget = null;
        // With no forced target but time left on m_ForceNullTarget, this makes the candidate null
        // even if enemies are in reach.
        if (m_ForceTarget != null || m_ForceNullTarget > 0) candidate = m_ForceTarget;
        if (candidate != Target) Voduz.SetAutoTarget(candidate);
        Target = candidate;
        // This also ends an Ultimate once it has been unlocked.
        ChangeState(EVoduzPawBrawlSubState.Attack);
    }

    bool IsWithin(EntityNetworker entity, float range) => Vector2.Distance(entity.Object.Position.XZ(), Voduz.Object.Position.XZ()) <= range;

    /// <summary>The lower the better; none for who stands beside the aim.</summary>
    float? Score(EntityNetworker entity, float distance, Vector2? direction)
    {
        // Checked before the direction, so a near taunting enemy counts even beside the aim.
        // Without an aim no score is lower than 0.
        if (distance < c_TauntReach && entity.IsTaunting) return 0;
        bool isInReach = distance < Voduz.GetSSAttack()!.Range;
        if (direction is not { } aim)
        {
            bool isDangerous = IsDangerousEnnemy(entity.PBType);
            // In reach, an avatar at 6 scores 0.06 and beats a crystal at 1, which scores 1. Out
            // of reach, the avatar keeps its plain distance and the crystal's is multiplied by
            // 100.
            return isInReach ? isDangerous ? distance * 0.01f : distance : isDangerous ? distance : distance * 100;
        }
        float dot = Vector2.Dot((entity.Object.Position - Voduz.Object.Position).NormalizedSafe().XZ(), aim);
        // The limit is linear in the setting: 90 gives 0.5, which is 60 degrees to either side on
        // level ground. A difference in height shortens the flat part and lowers dot.
        if (dot < PBGameplayRSD.Instance.VoduzTargetingAngleRange * -0.5f / 90 + 1) return null;
        // Subtracting 100 puts those in reach first, nearest best. Beyond reach the angle
        // dominates: 20 away with dot 0.9 scores 2 plus about 9.
        return isInReach ? distance - 100 : distance * 0.1f + MathF.Floor((1 - dot) * 90);
    }

    /// <summary>The blow goes where the player aims now. Only while the last one still flies does it wait.</summary>
    void OnActionInput(EVoduzActionInput input)
    {
        if (input == EVoduzActionInput.Ultimate)
        {
            if (CurrentState == EVoduzPawBrawlSubState.Ultimate) return; // nobody would unlock it again
            LockState(); // or the next look for a target would end it before it begins
            ChangeState(EVoduzPawBrawlSubState.Ultimate);
            return;
        }
        if (IsChangingTarget) RefreshTarget();
        // Still changing after a refresh means that the refresh was held back, by the lock for
        // one. The input is tried again each frame and dropped once this state is no longer
        // active.
        if (IsChangingTarget) CoroutineManager.DelayOneFrame(() => { if (Active) OnActionInput(input); }, Voduz.VoduzManager);
        else OnInputAttack?.Invoke();
    }

    void OnActionTargeting(Vector2 direction)
    {
        // Clears the earlier aim first, so a stick at rest or a missing attack falls back to
        // automatic choice.
        OnActionReleaseTarget();
        if (direction.LengthSquared() < 1e-10f || Voduz.GetSSAttack() is not { } attack) return;
        m_ForceTarget = GetNearestTarget(attack.Range, m_AvailableTarget, direction);
        // Nobody near the aim: the direction is kept for 0.2 seconds, renewed by each further
        // aiming input.
        if (m_ForceTarget == null) (m_NoTargetAngle, m_ForceNullTarget) = (direction.ToVector3XZ(), c_ForceNulltargetDuration);
    }

    void OnActionReleaseTarget()
    {
        m_ForceTarget = null;
        m_ForceNullTarget = 0;
    }

    void OnActionTapTarget(EntityNetworker entity)
    {
        // Kind and visibility are not checked here; the next RefreshTarget does that and may drop
        // the entity again.
        if (entity.Team != Voduz.Team && Voduz.GetSSAttack() is { } attack && IsWithin(entity, attack.Range)) m_ForceTarget = entity;
    }
}
