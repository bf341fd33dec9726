namespace PawBrawl.Netplay.Replication;

/// <summary>What reaches every peer once and in order.</summary>
enum EEvent
{
    Layout,
    Spawn,
    Despawn,
    Call,
    Joined,
    Left,
    /// <summary>Another player decides an object's state from now on.</summary>
    Handover,
    /// <summary>The object that stands for a player.</summary>
    PlayerObject,
}
