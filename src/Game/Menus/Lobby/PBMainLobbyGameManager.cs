using PawBrawl.App.Scenes;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Input;
using PawBrawl.Menus.Rewards;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Lobby;

public sealed class PBMainLobbyGameManager : LobbySceneManager
{
    public static new PBMainLobbyGameManager? Instance => GameManager.Instance as PBMainLobbyGameManager;

    protected override void UpdateCheatCodes(InputDevices keys)
    {
        base.UpdateCheatCodes(keys);
        PBCheatCodeManager.UpdateKeyboardCheatCode();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        MainLobbyGraphQLRequestsManager.MailRewarded += ShowMailRewards;
    }

    protected override void OnDestroyed()
    {
        MainLobbyGraphQLRequestsManager.MailRewarded -= ShowMailRewards;
        base.OnDestroyed();
    }

    static void ShowMailRewards(PossibleReward[] rewards) => PopUpHelper.CreateRewardPopup(rewards, stackItem: true, isRewardPurchased: false, onValidation: null);
}
