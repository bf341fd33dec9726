using PawBrawl.App.Screens;

namespace PawBrawl.Modes.CardBattle.Flow;

/// <summary>A step of a battle.</summary>
public abstract class BattleState : ProjectAppState
{
    protected BattleState(EBattleState state) : base(state) => (m_PrefabPath, m_BackgroundBehaviour) = ("Battle/", EBackBehaviour.Hidden);

    public override void Exit()
    {
        RemoveStateRenderers();
        base.Exit();
    }

    protected virtual void SetState(EBattleState battleState)
    {
        CloseImmediatly();
        Fsm!.SetState(battleState);
    }
}
