namespace PawBrawl.App.Flow;

/// <summary>Machines that run inside of a state.</summary>
public enum ESubFsm
{
    Game, Battle, ActionWorld,
}
