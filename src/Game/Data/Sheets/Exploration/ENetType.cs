namespace PawBrawl.Data.Sheets.Exploration;

/// <summary>The kinds of capture nets.</summary>
public enum ENetType
{
    Base, Bronze, Silver, Gold, Count,
}
