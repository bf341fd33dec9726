using PawBrawl.Match.Bodies;

namespace PawBrawl.Modes.ActionWorld.Wild;

/// <summary>Nothing of its own: somebody else moves it.</summary>
public sealed class BuddyStateDefault(BuddyManager buddy) : BuddyState(buddy, EBuddyState.Default)
{
    public override void Enter()
    {
        base.Enter();
        m_BuddyManager.IA?.Brain.Wait();
    }
}
