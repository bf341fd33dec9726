namespace PawBrawl.Data.Sheets.Match;

/// <summary>How a communication shows on the marker of a sender out of sight.</summary>
public enum EInGameCommunicationOffScreenDisplay
{
    None, NextToRadarPortrait, OverlayRadarPortrait,
}
