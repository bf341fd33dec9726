using PawBrawl.App.Flow;
using PawBrawl.App.PopUps;
using PawBrawl.App.Screens;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Lobby;
using PawBrawl.UI.Effects;
using PawBrawl.UI.Layout;

namespace PawBrawl.Menus.Settings;

/// <summary>Who is signed in, and what he can do about it: link an account, log out, ask for help, delete all.</summary>
[StateOf<PBMainLobbyPlayAppState>, StateOf<GameAppState>]
public sealed class UserMenuState : PopupMenuState
{
    UI_NudgeAnimation? m_BindButtonAnimation;
    SceneObject? m_DebugLogoutButtonObject;
    bool m_IsDebugLogoutButtonActive;

    public UserMenuState() : base(EPBAppState.UserMenu) =>
        (m_PrefabPath, m_BackgroundBehaviour, m_SortingLayer, m_LogUnregisteredObjects) = ("PawBrawl/Menu/MainLobby/", EBackBehaviour.Inactive, ECanvasSortingLayer.UserUI, false);

    public override void Enter()
    {
        LoadPrefab(EBundle.UI);
        base.Enter();
    }

    public override void Exit()
    {
        base.Exit();
        UnloadPrefab();
    }

    public override void BackToFront()
    {
        base.BackToFront();
        UpdateInfos();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (FindComponent(out UI_NudgeAnimation nudge, "NudgeAnimation")) m_BindButtonAnimation = nudge;
        if (FindGameObject(out var logout, "DebugLogoutButton", setActive: false)) m_DebugLogoutButtonObject = logout;
        m_IsDebugLogoutButtonActive = false;
        UpdateInfos();
    }

    /// <summary>Each time a developer switches his cheats on.</summary>
    protected override void OnCheatActivated()
    {
        base.OnCheatActivated();
        m_IsDebugLogoutButtonActive = !m_IsDebugLogoutButtonActive;
        m_DebugLogoutButtonObject.Live()?.SetActive(m_IsDebugLogoutButtonActive);
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button) || AccountInfos.Press(button.Name, this)) return true;
        if (!button.Name.Contains("Close")) return false;
        CloseWithAnim();
        return true;
    }

    void UpdateInfos()
    {
        if (m_GuiPrefab == null) return;
        AccountInfos.Show(m_GuiPrefab);
        if (AccountInfos.IsGuestAccount) m_BindButtonAnimation.Live()?.StartAnimation();
        else m_BindButtonAnimation.Live()?.StopAnimation();
    }
}
