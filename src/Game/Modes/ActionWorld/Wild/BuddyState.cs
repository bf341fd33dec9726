using PawBrawl.Match.Bodies;
using PawBrawl.Match.Fighters;

namespace PawBrawl.Modes.ActionWorld.Wild;

/// <summary>Base of what a wild creature does.</summary>
public abstract class BuddyState(BuddyManager buddy, EBuddyState reference) : FSMState(reference)
{
    /// <summary>By which it turns to somebody in one frame, in radians.</summary>
    const float c_Turn = 0.2f;

    protected readonly BuddyManager m_BuddyManager = buddy;

    /// <summary>None while there is no player in the land.</summary>
    protected static SceneObject? Avatar => VoduzManager.Player.Live()?.Object;

    protected void LookAtVoduz()
    {
        if (Avatar is { } avatar) m_BuddyManager.Object.SmoothLookAt(avatar.Position with { Y = m_BuddyManager.Object.Position.Y }, c_Turn);
    }
}
