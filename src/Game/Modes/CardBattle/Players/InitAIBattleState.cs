namespace PawBrawl.Modes.CardBattle.Players;

/// <summary>The first hand costs nothing.</summary>
public sealed class InitAIBattleState(BattleActorAI actor) : PlayerBattleState<BattleActorAI>(EPlayerBattleState.Init, actor)
{
    public override void Enter()
    {
        base.Enter();
        DeployableArea.Live()?.ShowLightCube(false);
        m_Actor.PlayerData.DrawCards(ignoreReplenishMeter: true);
        GoTo(EPlayerBattleState.PlayCards);
    }
}
