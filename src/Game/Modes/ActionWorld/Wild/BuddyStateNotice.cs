using PawBrawl.Match.Bodies;
using PawBrawl.Match.Bodies.Panels;

namespace PawBrawl.Modes.ActionWorld.Wild;

/// <summary>Has heard somebody and looks at him: who stands still now is forgotten again.</summary>
public sealed class BuddyStateNotice(BuddyManager buddy) : BuddyState(buddy, EBuddyState.Notice)
{
    public override void Enter()
    {
        base.Enter();
        m_BuddyManager.Stats.Live()?.EnableSpeechBubble(EFeelings.Exclamation);
    }

    public override void Exit()
    {
        base.Exit();
        m_BuddyManager.Stats.Live()?.EnableSpeechBubble(null);
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        LookAtVoduz();
    }
}
