namespace PawBrawl.LocalServices.Matches;

/// <summary>How a player has treated those with whom he was brought together.</summary>
enum EConduct
{
    Fought,

    /// <summary>The same, and his side has won.</summary>
    Won,

    /// <summary>He fought, but the others had to wait for him until his time was up.</summary>
    Late,

    /// <summary>He went in the middle of the fight, or his line broke.</summary>
    Left,

    /// <summary>He never came, or only stood there; or the others had waited for him, and he went.</summary>
    Absent,
}
