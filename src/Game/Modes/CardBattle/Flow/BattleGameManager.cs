using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.Modes.ActionWorld.Exploration;

namespace PawBrawl.Modes.CardBattle.Flow;

/// <summary>After a card battle the player goes back to where he was in the exploration world.</summary>
public sealed class BattleGameManager : GameManager
{
    public static new BattleGameManager? Instance => GameManager.Instance as BattleGameManager;

    public static AWTempSave? GetTempSaveToLoad() => FSMState.ReadValueSimple(EStateExchange.AWTempSave, null) as AWTempSave;

    public override bool OnWin() => base.OnWin() && GoBack();
    public override bool OnLose() => base.OnLose() && GoBack();

    static bool GoBack()
    {
        if (GetTempSaveToLoad() is { } save) FSMState.WriteValue(EStateExchange.SceneToLoad, save.GameScene);
        if (FmodAudioPlayer.IsInstanciated) FmodAudioPlayer.Instance.PlayMusic(EFmodEvent.BackgroundMusic_BattleWinJingle1, 0.5f);
        return true;
    }
}
