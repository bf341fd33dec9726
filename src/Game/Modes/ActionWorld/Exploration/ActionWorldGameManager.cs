using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Input;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Modes.ActionWorld.Capture;
using PawBrawl.Online.Loadouts;

namespace PawBrawl.Modes.ActionWorld.Exploration;

public sealed class ActionWorldGameManager : GameManager
{
    const string c_Landing = "Landing";

    [Setting] ECaptureQTE m_CaptureQTE = ECaptureQTE.None;

    public static new ActionWorldGameManager? Instance => GameManager.Instance as ActionWorldGameManager;

    /// <summary>None until the land's interface is there.</summary>
    public ActionWorldGameUI? ActionWorldGameUI => GameUI.Live()?.Get<ActionWorldGameUI>();

    /// <summary>A developer's choice of the only game by which buddies are caught.</summary>
    public ECaptureQTE CaptureQTE => m_CaptureQTE;

    /// <summary>Where the player was before a card battle; none when he comes from elsewhere.</summary>
    public AWTempSave? AWTempSave { get; private set; }

    /// <summary>The landscape that was loaded, where <see cref="GameManager.GameScene"/> only says "exploration world".</summary>
    public EGameScene AWGameScene { get; private set; }

    public static void ClearTempSave() => FSMState.WriteValue(EStateExchange.AWTempSave, null);

    protected override void OnCreate()
    {
        base.OnCreate();
        AWTempSave = FSMState.ReadValueSimple(EStateExchange.AWTempSave, null) as AWTempSave;
        // Used only once: the next battle may begin at another place.
        ClearTempSave();
        AWGameScene = FSMState.ReadValue(EStateExchange.SceneToLoad, GameScene);
    }

    /// <summary>1 to 6: a capture by that game, harder with Shift.</summary>
    protected override void UpdateCheatCodes(InputDevices keys)
    {
        base.UpdateCheatCodes(keys);
        if (GameAppState.ActiveSubFsm?.TopState is not ActionWorldPlayState land) return;
        for (var game = ECaptureQTE.TimingBar; game < ECaptureQTE.Count; game++)
            if (keys.WentDown(EKey.Alpha1 + (int)game)) land.CaptureSubState.CatchBuddiesDebug(game, keys.IsHeld(EKey.LeftShift) ? EDifficultyQTE.Hard : EDifficultyQTE.Easy);
    }

    /// <summary>The avatar comes down where the ship lets him, or stands where he left the land for a battle.</summary>
    protected override void CreateLevel()
    {
        FirstVisit.Begin();
        DataManager.StartCoroutine();
        if (VoduzManager.Player.Live() is { } player)
        {
            player.CaptureNet.Live()?.TakeFromBag();
            if (AWTempSave is { } save && save.GameScene == AWGameScene)
            {
                player.Object.Place(save.VoduzPosition, save.VoduzRotation);
                TQLog.Info($"Back in {AWGameScene} at {save.VoduzPosition:0.0}.");
            }
            else if (World.Scenes.Find(c_Landing) is { } landing) player.Object.Place(landing.Position, landing.Rotation);
            if (FashionGameDataManager.IsInstanciated && FashionGameDataManager.Instance.FashionData?.AvatarSkin is { } look) player.Object.GetBelow<AvatarSkin>()?.SetSkinAndLoadAssets(look);
        }
        base.CreateLevel();
    }
}
