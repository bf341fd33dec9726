namespace PawBrawl.Data.Sheets.Match;

/// <summary>Who sees a communication.</summary>
public enum EInGameCommunicationVisibility
{
    Nobody, Teammates, All,
}
