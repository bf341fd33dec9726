using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Input;
using PawBrawl.Modes.CardBattle.Flow;

namespace PawBrawl.Modes.Overworld;

/// <summary>Runs the overworld, which is not drawn while a menu covers the whole screen.</summary>
[StateOf<GameAppState>]
public sealed class OverworldPlayState() : PlayState(EGameScene.Overworld)
{
    const string c_Root = "OverworldRoot";

    SceneObject? m_OverworldRoot;

    public override void Enter()
    {
        base.Enter();
        m_OverworldRoot = OverworldGameManager.Instance.Live()?.Object.Find(c_Root);
        Play(EFmodEvent.BackgroundMusic_OverworldMusic1);
        LockedBlackFadeOut(useDelayFromUnlockInputs: true);
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        if (World.Loop.TryGet<InputDevices>() is not { } keys) return;
        if (keys.WentDown(EKey.P) && Main.CanCheatUI()) Fsm!.SetState(EAppState.PartyMenu, FSM.EStack.Push);
        if (keys.WentDown(EKey.B) && Main.CanCheatGame()) MoveToBattle();
    }

    public override void FrontToBackPostFadeIn()
    {
        base.FrontToBackPostFadeIn();
        if (CheckStateHiddenByFullscreenState()) m_OverworldRoot.Live()?.SetActive(false);
    }

    public override void BackToFrontPreFadeOut()
    {
        base.BackToFrontPreFadeOut();
        m_OverworldRoot.Live()?.SetActive(true);
    }

    public void MoveToBattle()
    {
        WriteValue(EStateExchange.BattleMode, EBattleMode.Raid);
        WriteValue(EStateExchange.SceneToLoad, EGameScene.Battle);
        FadeAndReload();
    }
}
