/*
 * Shows another player's profile with what BaseProfileMenuState draws, and adds its own ways to
 * close. The data must come through Show, as nothing here asks the services for it.
 */
using PawBrawl.App.Flow;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Lobby;
using PawBrawl.UI.Motion;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Profile;

/// <summary>Another player. Closed, he leaves whatever list he was chosen from as it was.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class PublicProfileMenuState : BaseProfileMenuState
{
    /// <summary>
    /// With the back and home buttons off, the way out is the Close button or GoToPreviousState.
    /// </summary>
    public PublicProfileMenuState() : base(EPBAppState.PublicProfileMenu) => m_HasBackButton = m_HasHomeButton = m_HasBattery = m_HasSettings = false;

    public static void Show(FSM fsm, PublicProfileData profile, Action? onExitState = null)
    {
        // If Open yields no screen, the profile is dropped.
        if (Open<PublicProfileMenuState>(fsm, EPBAppState.PublicProfileMenu, onExitState) is { } screen) screen.m_Data = profile;
    }

    protected override void OnEnterAnimationHasEnded()
    {
        base.OnEnterAnimationHasEnded();
        // The prefab is read again when the first animation ends, since it may be gone by then.
        AnimActivator.PlayAnimations(m_GuiPrefab, "Enter", onEndAnimation: () => AnimActivator.PlayAnimations(m_GuiPrefab.Live(), "AfterEnter"));
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains("Close")) return false;
        CloseWithAnim();
        return true;
    }

    /// <summary>Escape and the pad's B close it too.</summary>
    protected override void GoToPreviousState() => CloseWithAnim();
}
