using System.Collections.Frozen;
using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.App.Screens;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Menus.Lobby;
using PawBrawl.Services.Screens;

namespace PawBrawl.Menus.Start;

/// <summary>Opens the hub, or once in a run the place that the link names by which the program was started.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class ProcessDeepLinkMenuState() : BaseMainLobbyMenuState(EPBAppState.ProcessDeepLink)
{
    /// <summary>A screen of the lobby, a scene, or nothing for the hub.</summary>
    static readonly FrozenDictionary<string, object?> m_DeepLinkToRef = new Dictionary<string, object?> { ["shop"] = EPBAppState.EssentialShop, ["mainScreen"] = null }.ToFrozenDictionary();

    static bool m_HasInspectedDeepLink;

    static string DeepLinkUrl => World.Options.Link;

    public static void Show(FSM fsm, Action? onExitState = null) => Open<ProcessDeepLinkMenuState>(fsm, EPBAppState.ProcessDeepLink, onExitState);

    public override void Enter()
    {
        base.Enter();
        bool isFirst = !m_HasInspectedDeepLink;
        m_HasInspectedDeepLink = true;
        if (!isFirst || !HandleDeepLink(DeepLinkUrl)) GoToNextState(EPBAppState.MainMenuLobby);
    }

    bool HandleDeepLink(string url)
    {
        if (url.Length == 0) return false;
        TQLog.Log("inspect deep link in url: " + url);
        var parts = url.Split("://");
        if (parts.Length < 2)
        {
            TQLog.Error("can't find deep link in the given url: " + url);
            return false;
        }
        if (!m_DeepLinkToRef.TryGetValue(parts[1], out object? target))
        {
            TQLog.Error("deep link is not correct: " + parts[1]);
            return false;
        }
        switch (target)
        {
            case null: return false;
            case EPBAppState screen: GoToNextState(screen); return true;
            case EGameScene scene: GameManager.Instance.Live()?.ChangeScene(scene); return true;
            default:
                TQLog.Error("unhandled link ref: " + target);
                return false;
        }
    }

    void GoToNextState(EPBAppState next) => CloseWithFade(() =>
    {
        bool isShop = next == EPBAppState.EssentialShop;
        Fsm?.SetState(isShop ? EPBAppState.MainMenuLobby : next, FSM.EStack.Clear);
        // The shop's screens lie over the lobby, whose machine stands still below them: the hub comes first, and a newcomer's gifts there.
        if (isShop && Fsm?.GetState(EPBAppState.MainMenuLobby) is MainMenuLobbyMenuState hub)
            CoroutineManager.DelayUntil(() => hub is { Active: true, HasBegun: true } && !BlackFader.IsFading, () => GameAppState.ActiveSubFsm?.SetState(next, FSM.EQueue.Push, FSM.EStack.Push, true));
    });
}
