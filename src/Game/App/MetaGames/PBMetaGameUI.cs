using PawBrawl.App.Panels;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;

namespace PawBrawl.App.MetaGames;

/// <summary>The interface of a side game. Its manager hears all buttons; back leads to the lobby.</summary>
public class PBMetaGameUI : GameUI
{
    public static void GoToHome() => GameManager.Instance.Live()?.ChangeScene(EGameScene.PBMainLobby);

    protected override bool OnUIButton(Button button)
    {
        PBMetaGameManager.Instance.Live()?.OnUIButton?.Invoke(button);
        if (base.OnUIButton(button)) return true;
        if (button.Name == "BackButton") GoToHome();
        return false;
    }
}
