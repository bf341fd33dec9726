namespace PawBrawl.Data.Sheets.General;

/// <summary>The scenes of the game. Their files have exactly these names.</summary>
public enum EGameScene
{
    None, MainMenu, Overworld, ActionWorld, Battle, ActionWorldSnow, ActionWorldSand, ActionWorldRock, ActionWorldBuilding, PBPlay, PBDebugMenu,
    PBServer, PBMainLobby, PBEndGame, PBVivuvevIvovaruva,
}
