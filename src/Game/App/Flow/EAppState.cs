namespace PawBrawl.App.Flow;

/// <summary>Screens and modes of the application, by which its machines know them.</summary>
public enum EAppState
{
    MainMenu, WaitingPlay, Login, Register, AvatarCreation, WrongAppVersion, Maintenance, Settings, Credits, Game, StartBossBattle, PartyMenu,
    ExchangeBuddyType, ExchangeSelection, RestStopMenu, RestStopBuddyMenu, RestStopConfirmBuddyMenu, InventoryItemMenu, PBLevelFTUEMenu,
    PBLobbyFTUEMenu, PBInstructionGameVsBotsMenu, PBVivuvevIvovaruvaMenu, PBRewardEarnedFTUEMenu, PBMGFTUEMenu, StartDuel, PBCardBattleFTUEMenu, Count,
}
