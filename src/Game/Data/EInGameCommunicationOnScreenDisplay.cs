namespace PawBrawl.Data;

/// <summary>How a communication shows on its sender.</summary>
public enum EInGameCommunicationOnScreenDisplay
{
    None, AbovePlayerHead, DecalOnGround, CharacterAnimation,
}
