using PawBrawl.App.Cameras;
using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Cameras;
using PawBrawl.Framework.Objects;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Sparring;
using PawBrawl.Match.Units;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Services.Packages;
using PawBrawl.Services.Screens;

namespace PawBrawl.Desktop.Gallery.Places;

/// <summary>What exhibits need in which the visitor steers an avatar.</summary>
static class PlayedStage
{
    public static void Open(string scene)
    {
        GallerySheets.Open();
        World.Scenes.Load(scene, additive: true);
        _ = OpenScreen();
    }

    /// <summary>The match's own interface.</summary>
    static async Task OpenScreen()
    {
        if (!await SparringMatch.LoadPackages(EBundle.UI)) return;
        GameRules.SelectGameRule(EPawBrawlMap.LD02, EArenaGameMode.FreeForAll, playerCount: 2);
        Finder.AddRoot(ERoot.Canvas, World.Get<Assets>().Load<SceneObject>("MainMenu/PBPlayCanvas")!.Copy(keepName: true));
    }

    /// <summary>As the match looks at it.</summary>
    public static void Follow(VoduzNetworker avatar)
    {
        var eye = new SceneObject("Camera");
        eye.Add<Camera>();
        CameraManager.TellUpdatesOf(eye.Add<CameraBrain>());
        var view = new SceneObject("MatchCamera") { Rotation = Angles.Facing(new(0, -14.5f, -16)) };
        view.Add<CameraFraming>(f => (f.CameraDistance, f.TargetOffset, f.XDamping, f.YDamping, f.ZDamping) = (21, new(0, 0, 2.5f), 0.35f, 0.5f, 0.35f));
        view.Add<VirtualCamera>(v => v.Follow = avatar.Object.Find("CameraTarget")!);
    }
}
