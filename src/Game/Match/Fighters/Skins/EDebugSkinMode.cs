namespace PawBrawl.Match.Fighters.Skins;

/// <summary>How an avatar is dressed to which nobody has given anything to wear.</summary>
public enum EDebugSkinMode
{
    /// <summary>As its template is.</summary>
    None,
    Default,
    Random,

    /// <summary>By chance, but always the same for the signed-in player.</summary>
    PseudoRandom_BackendID,

    /// <summary>The same for the player of a match whose avatar it is.</summary>
    PseudoRandom_NetworkPlayerSeed,
}
