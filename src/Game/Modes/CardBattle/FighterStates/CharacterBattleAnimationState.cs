using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Fighters;

namespace PawBrawl.Modes.CardBattle.FighterStates;

/// <summary>Lasts as long as an animation. The animator's state has the name of its trigger.</summary>
public abstract class CharacterBattleAnimationState(ECharacterBattleState state, BattleController controller) : CharacterBattleState(state, controller)
{
    const float c_AnimTime = 0.95f;

    bool m_LaunchAnim, m_AnimPlaying;

    protected abstract string TriggerAnim { get; }

    public override void Enter()
    {
        base.Enter();
        PlayAnim(TriggerAnim);
    }

    public override void Exit()
    {
        m_LaunchAnim = m_AnimPlaying = false;
        base.Exit();
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        if (!m_LaunchAnim || m_CharacAnimator == null) return;
        bool isCurrent = m_CharacAnimator.StateName() == TriggerAnim;
        m_AnimPlaying |= isCurrent;
        // In a long frame the animator may have gone on to its next state already.
        if (!m_AnimPlaying || isCurrent && m_CharacAnimator.StateTime() <= c_AnimTime) return;
        m_LaunchAnim = m_AnimPlaying = false;
        AnimEnd();
    }

    protected override void PlayAnim(string triggerAnim)
    {
        base.PlayAnim(triggerAnim);
        m_LaunchAnim = true;
    }

    protected virtual void AnimEnd() => GoToDefaultState();
}
