namespace PawBrawl.Modes.CardBattle.Players;

/// <summary>The player at this program, who throws his cards.</summary>
public sealed class BattleActorHuman : BattleActor
{
    const string c_FSMReference = "BattlePlayer";

    protected override void CreateFSM() =>
        CreateFSM(c_FSMReference, new InitHumanBattleState(this), new PlayCardsHumanBattleState(this), new DrawCardsHumanBattleState(this));
}
