/*
 * Names a friend in a popup and runs one given action if the answer is yes. Show opens it and
 * hands over name and action, OnPrefabLoaded writes the name, and OnUIButton takes the answer and
 * closes.
 */
using PawBrawl.App.Flow;
using PawBrawl.App.PopUps;
using PawBrawl.App.Screens;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Lobby;
using PawBrawl.Services.Screens;

namespace PawBrawl.Menus.Party;

/// <summary>Asks the leader once more before a friend is sent away.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class RemoveFriendPopupMenuState : PopupMenuState
{
    const string c_PrefabPath = "PawBrawl/Menu/MainLobby/FriendPartyMenu/";

    string m_PlayFabDisplayName = "";
    Action? m_OnValidate;

    public RemoveFriendPopupMenuState() : base(EPBAppState.RemoveFriendPopup) => (m_PrefabPath, m_BackgroundBehaviour) = (c_PrefabPath, EBackBehaviour.Hidden);

    public static void Show(FSM fsm, string displayName, Action? onValidate, Action? onExit = null)
    {
        // When Open yields no popup, name and action are dropped and nobody is asked.
        if (Open<RemoveFriendPopupMenuState>(fsm, EPBAppState.RemoveFriendPopup, onExit) is { } popUp) (popUp.m_PlayFabDisplayName, popUp.m_OnValidate) = (displayName, onValidate);
    }

    public override void Enter()
    {
        LoadPrefab(EBundle.UI);
        base.Enter();
        BlackFader.FadeOut(null, c_FadeTime);
    }

    public override void Exit()
    {
        base.Exit();
        // The prefab is released last, so base.Exit still runs before it is unloaded.
        UnloadPrefab();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        // With an empty name the prefab keeps its own text.
        if (m_PlayFabDisplayName.Length > 0 && m_GuiPrefab!.Find("UserText")?.Get<Text>() is { } user) user.Value = m_PlayFabDisplayName;
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        bool isNo = button.Name.Contains("CancelButton");
        // Cancel is tested first and a button with neither name is left to others. Both answers
        // close the popup, and on yes the action runs before the closing begins.
        if (!isNo && !button.Name.Contains("ValidateButton")) return false;
        if (!isNo) m_OnValidate?.Invoke();
        CloseWithAnim();
        return true;
    }
}
