using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Input;
using PawBrawl.Modes.CardBattle.Flow;
using PawBrawl.Modes.Overworld.Lands;

namespace PawBrawl.Modes.Overworld;

/// <summary>Runs the overworld, which is not drawn while a menu covers the whole screen.</summary>
[StateOf<GameAppState>]
public sealed class OverworldPlayState() : PlayState(EGameScene.Overworld)
{
    /// <summary>Nobody waits longer before black for what the lands look like.</summary>
    const float c_LongestWait = 2;

    /// <summary>Stick, keys and fingers are meant for the map: no menu, question or notice lies over it.</summary>
    public static bool HasControl => GameAppState.ActiveSubFsm?.TopState is OverworldPlayState { IsTopStateInHierarchy: true };

    static SceneObject? OverworldRoot => OverworldManager.Instance.Live()?.OverworldRoot;

    public override void Enter()
    {
        base.Enter();
        Play(EFmodEvent.BackgroundMusic_OverworldMusic1);
        PlayAmbience(EFmodEvent.Overworld_OverworldAmbient1);
        double latest = World.Clock.RealTime + c_LongestWait;
        CoroutineManager.DelayUntil(() => OverworldManager.Instance.Live()?.CurrentLocationLand.Live()?.Biome != null || World.Clock.RealTime > latest, () => LockedBlackFadeOut(useDelayFromUnlockInputs: true));
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        if (World.Loop.TryGet<InputDevices>() is not { } keys) return;
        if (keys.WentDown(EKey.P) && Main.CanCheatUI()) Fsm!.SetState(EAppState.PartyMenu, FSM.EStack.Push);
        if (keys.WentDown(EKey.B) && Main.CanCheatGame()) MoveToBattle();
    }

    /// <summary>A menu over the map has the screen for itself.</summary>
    public override void FrontToBack()
    {
        base.FrontToBack();
        OverworldGameManager.Instance.Live()?.GameUI.Live()?.SetActive(false);
    }

    public override void BackToFront()
    {
        base.BackToFront();
        OverworldGameManager.Instance.Live()?.GameUI.Live()?.SetActive(true);
    }

    public override void FrontToBackPostFadeIn()
    {
        base.FrontToBackPostFadeIn();
        if (CheckStateHiddenByFullscreenState()) OverworldRoot.Live()?.SetActive(false);
    }

    public override void BackToFrontPreFadeOut()
    {
        base.BackToFrontPreFadeOut();
        OverworldRoot.Live()?.SetActive(true);
    }

    public void MoveToBattle()
    {
        WriteValue(EStateExchange.BattleMode, EBattleMode.Raid);
        WriteValue(EStateExchange.SceneToLoad, EGameScene.Battle);
        FadeAndReload();
    }
}
