namespace PawBrawl.Data.Sheets.Match;

/// <summary>How a communication shows on its sender.</summary>
public enum EInGameCommunicationOnScreenDisplay
{
    None, AbovePlayerHead, DecalOnGround, CharacterAnimation,
}
