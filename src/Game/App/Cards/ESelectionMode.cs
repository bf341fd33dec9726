namespace PawBrawl.App.Cards;

/// <summary>What a click on a card does.</summary>
public enum ESelectionMode
{
    /// <summary>Any number may be chosen.</summary>
    Multiple,
    /// <summary>The same, but chosen ones cannot be clicked again.</summary>
    Swap,
    /// <summary>One, or none.</summary>
    Normal,
    /// <summary>Exactly one; without a choice the default card counts as chosen.</summary>
    Unique,
    /// <summary>Cards spring back; the owner alone decides what is chosen.</summary>
    Button,
    Count,
}
