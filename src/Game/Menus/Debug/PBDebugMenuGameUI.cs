/*
 * Keeps one instance of this UI within reach and changes the scene on a key press while cheats are
 * allowed. A second copy destroys itself on creation.
 */
using PawBrawl.App.Boot;
using PawBrawl.App.Panels;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Input;

namespace PawBrawl.Menus.Debug;

/// <summary>What lies behind the developers' menu. A goes to the buddies' adventure.</summary>
public sealed class PBDebugMenuGameUI : GameUI
{
    public static PBDebugMenuGameUI? Instance { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (Instance.Live() != null) Destroy();
        else Instance = this;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Main.CanCheatUI() && World.Get<InputDevices>().WentDown(EKey.A)) GameManager.Instance.Live()?.ChangeScene(EGameScene.PBVivuvevIvovaruva);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // A copy that destroyed itself was never the Instance and must not clear it.
        if (ReferenceEquals(Instance, this)) Instance = null;
    }
}
