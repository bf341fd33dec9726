namespace PawBrawl.Modes.CardBattle.Players;

/// <summary>Pays for a new hand.</summary>
public sealed class DrawCardsAIBattleState(BattleActorAI actor) : PlayerBattleState<BattleActorAI>(EPlayerBattleState.DrawCards, actor)
{
    public override void Enter()
    {
        base.Enter();
        DeployableArea.Live()?.ShowLightCube(false);
        m_Actor.PlayerData.DrawCards(ignoreReplenishMeter: false);
        GoTo(EPlayerBattleState.PlayCards);
    }
}
