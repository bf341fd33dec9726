/*
 * Waits for the network to return and then goes to the title screen. Meanwhile a button, shown
 * only with cheats, starts a solo game through the manager.
 */
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Boot;
using PawBrawl.Services.Input;

namespace PawBrawl.Menus.Debug;

/// <summary>There is no network. With cheats a match against bots can still be played.</summary>
[StateOf<PBDebugMenuAppState>]
public sealed class PBDebugMenuNoConnectionState() : PBBaseDebugMenuState(EPBDebugMenuSubState.NoConnection)
{
    const string c_StartSolo = "StartSoloButton";

    Button m_StartSoloButton = null!;

    public override void Enter()
    {
        base.Enter();
        InternetConnectivityManager.OnConnectionRestored += ConnectionRestored;
        // The inherited handler is taken off because this screen already stands for a lost
        // connection. Removing one that is not attached does no harm.
        InternetConnectivityManager.OnConnectionLost -= ConnectionLost;
        FindComponent(out m_StartSoloButton, c_StartSolo, setActive: CheatActivator.CheatEnabled || World.Options.Cheats);
    }

    public override void Exit()
    {
        base.Exit();
        InternetConnectivityManager.OnConnectionRestored -= ConnectionRestored;
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name != c_StartSolo) return false;
        m_MainMenuManager.Live()?.StartSoloGame();
        return true;
    }

    void ConnectionRestored() => ForceEndTopStateAndSetState(EPBDebugMenuSubState.TitleScreen);
}
