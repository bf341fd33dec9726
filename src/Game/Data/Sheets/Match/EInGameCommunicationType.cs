namespace PawBrawl.Data.Sheets.Match;

/// <summary>The kinds of things to say in a match.</summary>
public enum EInGameCommunicationType
{
    None, ShortMessage, Emoticon, Spray, Gesture,
}
