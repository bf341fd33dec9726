using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Cameras;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Control;
using PawBrawl.Match.Networked;

namespace PawBrawl.Desktop.Gallery;

/// <summary>What exhibits need in which the visitor steers an avatar.</summary>
static class PlayedStage
{
    public static void Open(string scene)
    {
        GallerySheets.Open();
        World.Scenes.Load(scene, additive: true);
        var controls = new SceneObject("Controls").Add<DeviceControls>();
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        var screen = World.Get<Assets>().Load<SceneObject>("PawBrawl/UI/SparringControls")!.Copy(canvas.Object, keepName: true);
        screen.Find("Joystick")!.Get<ScreenStick>()!.Controls = controls;
        screen.Find("Attack")!.Get<Button>()!.Clicked += PlayerControls.Attack;
    }

    /// <summary>As the match looks at it.</summary>
    public static void Follow(VoduzNetworker avatar)
    {
        var eye = new SceneObject("Camera");
        eye.Add<Camera>();
        eye.Add<CameraBrain>();
        var view = new SceneObject("MatchCamera") { Rotation = Angles.Facing(new(0, -14.5f, -16)) };
        view.Add<CameraFraming>(f => (f.CameraDistance, f.TargetOffset, f.XDamping, f.YDamping, f.ZDamping) = (21, new(0, 0, 2.5f), 0.35f, 0.5f, 0.35f));
        view.Add<VirtualCamera>(v => v.Follow = avatar.Object.Find("CameraTarget")!);
    }
}
