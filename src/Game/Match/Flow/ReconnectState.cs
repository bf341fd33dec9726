using PawBrawl.Match.Rules;
using PawBrawl.Online.Boot;

namespace PawBrawl.Match.Flow;

/// <summary>Joins the session once more, as soon as there is a network.</summary>
[StateOf<PBPlayAppState>]
public sealed class ReconnectState() : PBPlaySubState(EPBPlaySubState.Reconnect)
{
    bool m_HasTried;

    public override void Enter()
    {
        base.Enter();
        m_HasTried = false;
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        if (m_HasTried || InternetConnectivityManager.IsConnected == false) return;
        m_HasTried = true;
        PawBrawlRunner.Instance.Live()?.JoinRoom();
    }
}
