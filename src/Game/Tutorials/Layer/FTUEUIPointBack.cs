using PawBrawl.App.Screens;
using PawBrawl.Tutorials.Hand;

namespace PawBrawl.Tutorials.Layer;

/// <summary>A hand at the way out of this screen, for as long as the player stays. He may look around first: all controls are free.</summary>
public sealed class FTUEUIPointBack : FTUEUIAction
{
    TutorialInput? m_Hand;

    public override void Execute()
    {
        if (BaseMainLobbyMenuState.Header?.Object.Find("BackButton") is { } way) m_Hand = Manager.Live()?.FTUEMenuState.PlayClickAnim(way, m_Hand.Live());
        if (m_Hand == null) Disable();
    }

    public override void Drop() => m_Hand.Live()?.StopAndDestroy();
}
