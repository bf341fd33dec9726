namespace PawBrawl.Data;

/// <summary>Who sees a communication.</summary>
public enum EInGameCommunicationVisibility
{
    Nobody, Teammates, All,
}
