namespace PawBrawl.Netplay.Replication;

/// <summary>What is known beforehand of a networked word; it only decides how briefly changes can be written.</summary>
public enum EWordKind : byte
{
    Number,
    /// <summary>Goes on as it went, so its next value is guessed.</summary>
    Smooth,
    /// <summary>0 or 1: if it changed, it is the other one.</summary>
    Flag,
    Text,
}
