namespace PawBrawl.Match.Rules;

/// <summary>The stages of a match.</summary>
public enum EPBPlaySubState
{
    LoadingMap, WaitingRoom, PreparationState, Start, Reconnect, Battlefield, BattlefieldServer, VoduzKO, Respawn, MVP, ResultScreen, VersusScreen, ServerLost, BattleSettle,
}
