using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Lobby;

namespace PawBrawl.Menus.Party;

/// <summary>Base of the two screens that show a party. At most one is open.</summary>
public abstract class BasePartyMenuState(object reference, string? folderName = null) : BaseMainLobbyMenuState(reference, folderName)
{
    static BasePartyMenuState? s_Current;

    protected Button? m_PlayButton;

    /// <summary>The leader's program presses the open screen's button once all who play again are back.</summary>
    public static void TriggerClickPlayAction()
    {
        // As long as parties have no screen of their own, the hub is theirs.
        if (PBMainLobbyPlayAppState.Instance?.StateMachine is { } lobby && !lobby.IsStateRegistered(EPBAppState.FriendParty))
        {
            FusionPartyPlayerData.PlayingAgainCount = 0;
            lobby.ChangeState(EPBAppState.MainMenuLobbyMatching);
            return;
        }
        if (s_Current is not { m_PlayButton: { Interactable: true } } screen) return;
        TQLog.Info("Triggering click play action");
        screen.ClickPlayAction();
    }

    public virtual void ClickPlayAction() => FusionPartyPlayerData.PlayingAgainCount = 0;

    public override void Enter()
    {
        base.Enter();
        s_Current ??= this;
    }

    public override void Exit()
    {
        base.Exit();
        if (s_Current == this) s_Current = null;
    }
}
