using PawBrawl.Engine.Scripting;
using PawBrawl.Online.Boot;

namespace PawBrawl.App.Scripting;

/// <summary>Pretends that the network is gone, or that it is back.</summary>
sealed class NetworkCommand : ScriptCommand
{
    bool m_IsBack;

    public override string Usage => "network off|on";

    public override void Begin(string[] args)
    {
        m_IsBack = args[0] == "on";
        if (!m_IsBack && args[0] != "off") throw new FormatException($"'{args[0]}' is neither off nor on.");
        InternetConnectivityManager.SimulateConnectionLost = !m_IsBack;
    }

    /// <summary>It is noticed at the next check.</summary>
    public override bool IsDone() => InternetConnectivityManager.IsConnected == m_IsBack;
}
