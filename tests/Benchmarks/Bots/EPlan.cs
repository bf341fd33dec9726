namespace PawBrawl.Benchmarks.Bots;

/// <summary>What a player can make up his mind to do before a match begins.</summary>
enum EPlan
{
    /// <summary>None: a bot like the others plays.</summary>
    Bot,

    /// <summary>Mines, whoever comes.</summary>
    Mine,

    /// <summary>Mines where nobody is, and walks away from whoever comes.</summary>
    Avoid,

    /// <summary>Looks for rivals all the time.</summary>
    Fight,

    /// <summary>Mines, and hides in a bush once he leads in the last minute.</summary>
    Hoard,

    /// <summary>Sits in a bush and collects what others lose there.</summary>
    Hide,

    /// <summary>Mines, strikes back, goes for the weak and the rich, keeps his buddies for that, and leaves in time.</summary>
    Mix,
}
