/*
 * Ties the lobby scene's lifetime to events that outlive it. OnCreate subscribes two static
 * handlers, one for mail rewards and one for sign-ins, and OnDestroyed removes both, so the two
 * lists must stay matched. A sign-in loads the league data anew and has the main menu state forget
 * its player.
 */
using PawBrawl.App.League;
using PawBrawl.App.Scenes;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Input;
using PawBrawl.Menus.Matching;
using PawBrawl.Menus.Rewards;
using PawBrawl.Online.MetaGames;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Lobby;

public sealed class PBMainLobbyGameManager : LobbySceneManager
{
    /// <summary>Seconds until the lobby itself has all it needs.</summary>
    const float c_Settled = 4;

    /// <summary>
    /// Null whenever the current GameManager is of another class, since the cast then fails.
    /// </summary>
    public static new PBMainLobbyGameManager? Instance => GameManager.Instance as PBMainLobbyGameManager;

    protected override void UpdateCheatCodes(InputDevices keys)
    {
        base.UpdateCheatCodes(keys);
        LobbyCheatCodes.Init();
        PBCheatCodeManager.UpdateKeyboardCheatCode();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ComponentContainer.AddTQComponent<MGGraphQLAdventureRequestManager>();
        MainLobbyGraphQLRequestsManager.MailRewarded += ShowMailRewards;
        ClientPlayFabManager.LoginSuccess += OnLoginSuccess;
        // League data are missing when the player signed in outside of the lobby, such as for --match, or when the services
        // failed to answer.
        if (ClientPlayFabManager.IsLogged && ZenithLeagueDataManager.Instance is { IsDataReceived: false } or { HasFailed: true }) ZenithLeagueDataManager.Instance.Load();
    }

    protected override void OnStart()
    {
        base.OnStart();
        CoroutineManager.DelayRealtime(c_Settled, MatchRehearsal.Start, this);
    }

    protected override void OnDestroyed()
    {
        // The lobby can go before c_Settled has passed, so this may run for a rehearsal that never
        // began.
        MatchRehearsal.Stop();
        // Static handlers left subscribed would pile up: after a second lobby, each reward would
        // open two pop-ups.
        MainLobbyGraphQLRequestsManager.MailRewarded -= ShowMailRewards;
        ClientPlayFabManager.LoginSuccess -= OnLoginSuccess;
        base.OnDestroyed();
    }

    static void OnLoginSuccess(LoginResult result)
    {
        ZenithLeagueDataManager.Instance.Load();
        MainMenuLobbyMenuState.ForgetPlayer();
    }

    static void ShowMailRewards(PossibleReward[] rewards) => PopUpHelper.CreateRewardPopup(rewards, stackItem: true, isRewardPurchased: false, onValidation: null);
}
