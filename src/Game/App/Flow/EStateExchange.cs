namespace PawBrawl.App.Flow;

/// <summary>Keys under which states leave things for the next one; see <see cref="FSMState.WriteValue"/>.</summary>
public enum EStateExchange
{
    AppState, SceneToLoad, CreditsPartnersOnly, PreCreditsState, Email, Password, BattleMode, AWTempSave, MapToLoad, TermsOfServiceType, LoginType,
    Count, EPBAppStateAfterLoadingPbMainLobbyScene,
}
