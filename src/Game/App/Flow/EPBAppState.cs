namespace PawBrawl.App.Flow;

/// <summary>Screens of the lobby, the shop and their menus.</summary>
public enum EPBAppState
{
    Hamburger, MainMenuLobby, NoConnection, PartySelection, MatchSearch, TeamSetup, FriendParty, PrivateRoomParty, RemoveFriendPopup, InviteParty,
    MainMenuLobbyMatching, EndGameMenuPersonalResult, BuddiesSelectionTeamMenu, BuddyOverview, BuddySkin, UserMenu, AccountDeletionConfirmation,
    ColorSelectionMenu, ShopSelection, EssentialShop, FashionShop, ShopRefreshConfirmationPopUp, ShopConfirmationPopUp, ShopConfirmationBuddyPopUp,
    ShopConfirmationScreenOverlay, ShopInsufficientBalancePopUp, PurchaseCurrency, ZenithCrystalExchange, BuddySkinShop, RootLoginMenu,
    PBRegisterMenu, PBLoginMenu, PBAutoLogin, TermsOfService, TermsOfServicePopup, CreditsScreen, TrailerMenu, TitleMenu, PasswordForgotMenu,
    CheckWrongAppVersionAndMaintenanceStatus, FTUEEnterTestMenu, BuddyAdventureCheckProgress, AvatarCreationMenu, ZavaruzaSpeechMenu,
    AvatarCreationMessageMenu, BodyPartItemSelectionMenu, FashionItemsSelectionMenu, AttireSelectionMenu, NameInputMenu, BodyPartColorSelectionMenu,
    Mail, LeagueMenu, LeaderBoardMenu, PublicProfileMenu, PrivateProfileMenu, MainMenuLobbyPrivate, ZenithLeagueProgressionPopUp,
    ZenithLeagueFinalRankPopUp, MainMenuLobbyJoinParty, MainMenuLobbyJoinPrivateGame, MainMenuLobbyHostPrivateGame, ProcessDeepLink, FashionMenu,
    CommsWheelSelectionMenu, FriendList, Count, CustomisationMenu, LevelProgressMenu,
}
