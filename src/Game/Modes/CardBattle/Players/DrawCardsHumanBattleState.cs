namespace PawBrawl.Modes.CardBattle.Players;

/// <summary>Pays for a new hand.</summary>
public sealed class DrawCardsHumanBattleState(BattleActorHuman actor) : HumanBattleState(EPlayerBattleState.DrawCards, actor)
{
    public override void Enter()
    {
        base.Enter();
        Draw(isFree: false);
    }
}
