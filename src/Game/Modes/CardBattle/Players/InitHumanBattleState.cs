namespace PawBrawl.Modes.CardBattle.Players;

/// <summary>The first hand costs nothing.</summary>
public sealed class InitHumanBattleState(BattleActorHuman actor) : HumanBattleState(EPlayerBattleState.Init, actor)
{
    public override void Enter()
    {
        base.Enter();
        Draw(isFree: true);
    }
}
