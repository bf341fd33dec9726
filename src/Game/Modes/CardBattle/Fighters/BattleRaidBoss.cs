using System.Numerics;
using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Physics;
using PawBrawl.Match.Bodies;
using PawBrawl.Modes.CardBattle.FighterStates;

namespace PawBrawl.Modes.CardBattle.Fighters;

/// <summary>The boss of a raid: it stands at the end of the lanes and goes through its skills in a fixed order.</summary>
public sealed class BattleRaidBoss : BattleController
{
    const float c_ForwardLaneOffset = 10, c_LeftLaneOffset = 3.5f;
    const string c_Targets = "Buddy";

    static readonly Vector3 s_HalfExtents = new(1.75f, 1, 10);

    readonly Collider[] m_OverlappedTargets = new Collider[50];
    uint m_TargetLayer;

    public override ECharacterBattleState DefaultState => ECharacterBattleState.Default;

    /// <summary>Its right fist sweeps over to its left side.</summary>
    public Vector3 GetSideLaneOffset(bool right) => Object.Right * (right ? -c_LeftLaneOffset : c_LeftLaneOffset);

    public Vector3 GetOverlapBoxCenter(ELane lane) => Object.Position + lane switch
    {
        ELane.Middle => Object.Forward * c_ForwardLaneOffset,
        ELane.Right or ELane.Left => Object.Forward * c_ForwardLaneOffset + GetSideLaneOffset(lane == ELane.Right),
        _ => Vector3.Zero,
    };

    /// <summary>All foes in a lane.</summary>
    public List<BattleCharacterData> CheckLaneHit(ELane lane)
    {
        int count = PhysicsWorld.Current.OverlapBox(GetOverlapBoxCenter(lane), s_HalfExtents * 2, Quaternion.Identity, m_TargetLayer, m_OverlappedTargets);
        var struck = new List<BattleCharacterData>();
        for (int i = 0; i < count; i++)
            if (m_OverlappedTargets[i].Object.Tag != Object.Tag && m_OverlappedTargets[i].Get<BattleController>()?.BattleCharacterData is { } target) struck.Add(target);
        return struck;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_TargetLayer = World.Layers.Mask(c_Targets);
    }

    protected override void InitAnimator()
    {
        m_Animator = Object.GetBelow<Animator>();
        if (m_Animator == null) TQLog.Error("BattleRaidBoss.InitAnimator - can't find the animator");
        else m_AnimationEvents = m_Animator.Get<BattleAnimationEventListener>();
    }

    protected override void InitNavigator() { }

    protected override void InitializeFSM()
    {
        base.InitializeFSM();
        StateMachine.RegisterState(new CharacterBattleDefaultState(this));
        StateMachine.RegisterState(new CharacterBattleEntrySkillState(this));
        StateMachine.RegisterState(new BossBattleAutoAttackState(this));
        StateMachine.RegisterState(new CharacterBattleActiveSkillState(this));
        StateMachine.RegisterState(new BossBattleSpecialAttackState(this));
        StateMachine.RegisterState(new BossBattleChargingUltimateState(this));
        StateMachine.RegisterState(new CharacterBattleUltimateState(this));
        StateMachine.RegisterState(new CharacterBattleStunState(this));
        StateMachine.RegisterState(new BossBattleFlinchState(this));
        StateMachine.RegisterState(new CharacterBattleDeathState(this));
        StateMachine.RegisterState(new CharacterBattleEndState(this));
        StateMachine.SetState(ECharacterBattleState.EntrySkill);
    }
}
