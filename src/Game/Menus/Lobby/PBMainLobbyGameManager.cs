using PawBrawl.App.League;
using PawBrawl.App.Scenes;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Input;
using PawBrawl.Menus.Rewards;
using PawBrawl.Online.MetaGames;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Lobby;

public sealed class PBMainLobbyGameManager : LobbySceneManager
{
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
        // Who signed in elsewhere, such as for a match at once, comes without it, and so does who got no answer.
        if (ClientPlayFabManager.IsLogged && ZenithLeagueDataManager.Instance is { IsDataReceived: false } or { HasFailed: true }) ZenithLeagueDataManager.Instance.Load();
    }

    protected override void OnDestroyed()
    {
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
