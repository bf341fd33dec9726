namespace PawBrawl.Tutorials.Hand;

public enum ELoopMode
{
    None,
    /// <summary>Each time from the first place.</summary>
    Loop,
    /// <summary>There and back.</summary>
    PingPong,
}
