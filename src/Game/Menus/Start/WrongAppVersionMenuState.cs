using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Online.Boot;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Layout;

namespace PawBrawl.Menus.Start;

/// <summary>This build is too old for the services. Nothing leads on from here.</summary>
[StateOf<Main>]
public sealed class WrongAppVersionMenuState : MenuState
{
    const string c_ErrorPopup = "PawBrawl/Common/ErrorBluePopup";

    public WrongAppVersionMenuState() : base(EAppState.WrongAppVersion) => (m_SortingLayer, m_SortingOrder) = (ECanvasSortingLayer.ImportantUI, -100);

    public override void Enter()
    {
        LoadPrefab(EBundle.UI);
        base.Enter();
        BlackFader.FadeOut();
        string allowed = ClientPlayFabManager.TitleData is { } title ? title.MinAppVersion?.ToString() ?? "" : "???";
        Main.PopUp(Localization.GetLocalizedText("MinAppVersionError"), $"Current version is: {Revision.c_RevisionNumber}. Min app version allowed by server is {allowed}",
            Localization.GetLocalizedText("MinAppVersionErrorTitle"), popupVariant: c_ErrorPopup);
    }

    public override void Exit()
    {
        base.Exit();
        UnloadPrefab();
    }
}
