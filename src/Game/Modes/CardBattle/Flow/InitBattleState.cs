namespace PawBrawl.Modes.CardBattle.Flow;

/// <summary>Everything is there already when a battle begins.</summary>
public sealed class InitBattleState() : BattleState(EBattleState.Init)
{
    public override void Enter()
    {
        base.Enter();
        SetState(EBattleState.InGame);
    }
}
