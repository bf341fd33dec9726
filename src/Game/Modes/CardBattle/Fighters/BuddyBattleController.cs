using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Match.Bodies;
using PawBrawl.Modes.CardBattle.FighterStates;

namespace PawBrawl.Modes.CardBattle.Fighters;

/// <summary>A buddy on the field: walks ahead, strikes whom it meets, and casts when its card is played.</summary>
public sealed class BuddyBattleController : BattleController
{
    BuddyManager? m_BuddyManager;

    public override ECharacterBattleState DefaultState => ECharacterBattleState.Count;

    public ECharacterBattleState GetCurrentState() => StateMachine.TopStateReference is ECharacterBattleState state ? state : ECharacterBattleState.Count;

    protected override void InitAnimator()
    {
        m_BuddyManager = Get<BuddyManager>();
        if (!m_BuddyManager.IsValid("BuddyBattleController.BuddyManager")) return;
        m_Animator = m_BuddyManager!.Animator;
        m_AnimationEvents = m_Animator.Live()?.Get<BattleAnimationEventListener>();
        m_AnimationEvents.IsValid("BuddyBattleController.BuddyManager.Animator.BattleAnimationEventListener");
    }

    protected override void InitNavigator()
    {
        m_Navigator = m_BuddyManager.Live()?.Navigator;
        if (m_Navigator != null) m_BuddyManager!.ComponentContainer.AddTQComponent<SideStep>().Fighter = this;
    }

    protected override void InitializeFSM()
    {
        base.InitializeFSM();
        StateMachine.RegisterState(new CharacterBattleEntrySkillState(this));
        StateMachine.RegisterState(new CharacterBattleMoveState(this));
        StateMachine.RegisterState(new CharacterBattleAutoAttackState(this));
        StateMachine.RegisterState(new CharacterBattleActiveSkillState(this));
        StateMachine.RegisterState(new CharacterBattleUltimateState(this));
        StateMachine.RegisterState(new CharacterBattleStunState(this));
        StateMachine.RegisterState(new CharacterBattleDeathState(this));
        StateMachine.RegisterState(new CharacterBattleEndState(this));
        StateMachine.RegisterState(new CharacterBattleVictoryState(this));
        StateMachine.SetState(ECharacterBattleState.EntrySkill);
    }

    protected override void OnTakeDamage(float damage)
    {
        base.OnTakeDamage(damage);
        BattleCharacterData!.Team.TellTakeDamage(this);
    }
}
