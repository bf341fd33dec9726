using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Backend.Client;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Boot;
using PawBrawl.Online.Session;
using PawBrawl.Services.Platform;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Layout;

namespace PawBrawl.Menus.Start;

/// <summary>This build is too old for the services. Nothing leads on from here.</summary>
[StateOf<Main>]
public sealed class WrongAppVersionMenuState : MenuState
{
    const string c_ErrorPopup = "PawBrawl/Common/ErrorBluePopup";

    public WrongAppVersionMenuState() : base(EAppState.WrongAppVersion) => (m_SortingLayer, m_SortingOrder) = (ECanvasSortingLayer.ImportantUI, -100);

    public static void Show(FSM fsm, Action? onExitState = null) => Open<WrongAppVersionMenuState>(fsm, EAppState.WrongAppVersion, onExitState);

    public override void Enter()
    {
        LoadPrefab(EBundle.UI);
        base.Enter();
        BlackFader.FadeOut();
        PopupUpdateApplication();
    }

    public override void Exit()
    {
        base.Exit();
        UnloadPrefab();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (FindComponent<Text>(out var player, "PlayfabIDText")) player.Value = ClientPlayFabManager.PlayFabId;
    }

    static void PopupUpdateApplication()
    {
        string allowed = ClientPlayFabManager.TitleData is { } title ? title.MinAppVersion?.ToString() ?? "" : "???";
        Main.PopUp(Localization.GetLocalizedText("MinAppVersionError"), $"Current version is: {Revision.c_RevisionNumber}. Min app version allowed by server is {allowed}",
            Localization.GetLocalizedText("MinAppVersionErrorTitle"), popupVariant: c_ErrorPopup, onExitPopup: OnExitPopup);
    }

    /// <summary>To where the newer build is, if the settings name a place.</summary>
    static void OnExitPopup()
    {
        if (TQSettings.Instance.Live()?.UpdateURL is not { Length: > 0 } page) return;
        TQLog.Log("WrongAppVersionMenuState - Opening url : " + page);
        Links.Open(page);
    }
}
