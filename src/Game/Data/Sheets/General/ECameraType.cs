namespace PawBrawl.Data.Sheets.General;

/// <summary>The shots of the camera. A virtual camera is named after its type, with "Cam" at the end.</summary>
public enum ECameraType
{
    Static, Zoomed, MainMenu, ORBShipTarget, ORBShipTransfer, FocusRaidBoss, Voduz, QuickCapture, Facility, PNJFocus, WaitingRoom,
    PawBrawl, StaticBattleRaid, StaticBattlePVP, PawBrawlVoduz, PawBrawlVoduzUltimate, PawBrawlVoduzDeath, MainLobby1, MainLobby2,
    Shelter, MetaGames, Count,
}
