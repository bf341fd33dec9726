using System.Diagnostics.CodeAnalysis;

namespace PawBrawl.Engine.Content;

/// <summary>
/// Looks again and again for files that were changed while the game runs, on another thread: to ask for hundreds of them takes
/// longer than a picture may.
/// </summary>
sealed class ChangeWatch<T>(double seconds, Func<T> look) where T : notnull
{
    Task<T>? m_Look;
    double m_NextLook;

    /// <summary>To be called once a frame; true in the one in which a look has ended.</summary>
    public bool TryTake([NotNullWhen(true)] out T? found)
    {
        found = default;
        if (!World.Options.ReadsChanges) return false;
        if (m_Look is { IsCompleted: true } ended)
        {
            (m_Look, m_NextLook) = (null, World.Clock.RealTime + seconds);
            // A file may vanish in between; the next look sees what is there then.
            if (ended.IsCompletedSuccessfully) found = ended.Result;
            return ended.IsCompletedSuccessfully;
        }
        if (m_Look == null && World.Clock.RealTime >= m_NextLook) m_Look = Task.Run(look);
        return false;
    }
}
