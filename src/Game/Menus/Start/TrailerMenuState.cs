using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Lobby;
using PawBrawl.UI.Films;

namespace PawBrawl.Menus.Start;

/// <summary>A film, and after it the title.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class TrailerMenuState : BaseMainLobbyMenuState
{
    public TrailerMenuState() : base(EPBAppState.TrailerMenu) => m_HasBackButton = m_HasSettings = false;

    public override void Enter()
    {
        base.Enter();
        LockedBlackFadeOut();
        TitleMenuState.PlaySplashMusic();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (FindComponent<VideoPlayer>(out var film, "TrailerBackground")) film.OnEnded += GoNext;
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains("Next")) return false;
        GoNext();
        return true;
    }

    void GoNext()
    {
        if (!IsOver()) GoTo(EPBAppState.TitleMenu);
    }
}
