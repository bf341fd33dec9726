using PawBrawl.App.Screens;
using PawBrawl.Modes.CardBattle.Field;

namespace PawBrawl.Modes.CardBattle.Players;

/// <summary>A step of a player's turn, which has no end: all play at the same time.</summary>
public abstract class PlayerBattleState<T> : ProjectAppState where T : BattleActor
{
    protected readonly T m_Actor;

    protected PlayerBattleState(EPlayerBattleState state, T actor) : base(state)
    {
        m_Actor = actor;
        (m_PrefabPath, m_BackgroundBehaviour) = ("Battle/", EBackBehaviour.Hidden);
    }

    protected DeployableArea? DeployableArea => m_Actor.DeployableArea;

    protected void GoTo(EPlayerBattleState next)
    {
        Fsm!.SetState(next);
        CloseImmediatly();
    }
}
