using PawBrawl.App.Interactions;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Physics;
using PawBrawl.Services.Battery;
using PawBrawl.UI.Layout;

namespace PawBrawl.Game.Tests.App;

public sealed class InteractionTests
{
    sealed class Thing : Interactable
    {
        public int Near;

        public override void Interact(EObjectType objectType) => Near++;
        public override void StopInteract(EObjectType objectType) => Near--;

        protected override void OnEnterArea(InteractableListener listener) => listener.InteractableEnter(this);
        protected override void OnExitArea(InteractableListener listener) => listener.InteractableExit(this);
    }

    [Fact]
    public void The_nearest_thing_in_reach_answers_also_after_a_time_without_interactions()
    {
        using var game = new TestGame();
        var walker = new SceneObject("Walker");
        walker.Add<RigidBody>().IsKinematic = true;
        walker.Add<CapsuleCollider>();
        var listener = walker.Add<InteractableListener>().Init(EObjectType.Voduz);
        var (first, second) = (At(2), At(5));
        walker.Position = new(1, 0, 0);
        game.Seconds(0.2);
        Assert.Equal((1, 0, 1), (first.Near, second.Near, listener.GetInteractableInRangeCount()));
        listener.AllowInteractions = false;
        walker.Position = new(5.5f, 0, 0);
        game.Seconds(0.2);
        Assert.Equal((1, 0), (first.Near, second.Near));
        listener.AllowInteractions = true;
        game.Seconds(0.2);
        Assert.Equal((0, 1), (first.Near, second.Near));
        Assert.Same(second, listener.ClosestInteractable);

        // There and back meanwhile is as if nothing had been.
        listener.AllowInteractions = false;
        walker.Position = new(1, 0, 0);
        game.Seconds(0.2);
        walker.Position = new(5.5f, 0, 0);
        game.Seconds(0.2);
        listener.AllowInteractions = true;
        game.Seconds(0.2);
        Assert.Equal((0, 1, 1), (first.Near, second.Near, listener.GetInteractableInRangeCount()));
    }

    [Fact]
    public void What_floats_over_a_thing_goes_with_it()
    {
        using var game = new TestGame();
        var floating = new SceneObject("Floating");
        var template = new SceneObject("Template", floating);
        template.Add<Area>();
        template.Add<WorldToScreenUI>();
        floating.Add<WorldToScreenUIManager>();
        var keeper = new SceneObject("Keeper");
        keeper.Add<SphereCollider>();
        var popup = keeper.Add<InteractablePopup>();
        popup.SetPopupParameters(EWorldToScreenType.Count, 1);
        popup.Interact(EObjectType.Voduz);
        Assert.Single(floating.GetAll<WorldToScreenUI>());
        keeper.Destroy();
        game.Frames(2);
        Assert.Empty(floating.GetAll<WorldToScreenUI>());
    }

    [Theory]
    [InlineData(5, true)]
    [InlineData(-5, false)]
    public void What_lies_behind_the_camera_is_not_seen_mirrored(float ahead, bool isSeen)
    {
        using var game = new TestGame();
        game.Loop.Add(new Visuals());
        var camera = new SceneObject("Camera").Add<Camera>();
        var canvas = new SceneObject("Canvas").Add<Area>();
        canvas.SetSize(new(1280, 720));
        Assert.Equal(isSeen, canvas.Rect.Contains(CanvasUtility.WorldToCanvasPosition(canvas, camera, camera.Object.Forward * ahead + 0.5f * camera.Object.Right)));
    }

    static Thing At(float x)
    {
        var thing = new SceneObject("Thing") { Position = new(x, 0, 0) };
        var reach = thing.Add<SphereCollider>();
        (reach.Radius, reach.IsTrigger) = (1.5f, true);
        return thing.Add<Thing>();
    }

    [Fact]
    public void Still_screens_save_battery_until_they_are_left()
    {
        using var game = new TestGame();
        game.Loop.Add(new Visuals());
        var camera = new SceneObject("Camera").Add<Camera>();
        var saver = new SceneObject("Battery").Add<BatterySaver>();
        game.Frames(3);
        BatterySaver.SetBatteryProfile(EBatteryProfile.Scrooge);
        BatterySaver.SetPerfSetting(EPerfSetting.Static, this);
        game.Frames(4);
        Assert.Equal((3, false), (Visuals.Current.FrameRate, camera.Object.Active));
        BatterySaver.RevertPerfSetting(this);
        game.Frames(4);
        Assert.Equal((15, true), (Visuals.Current.FrameRate, camera.Object.Active));

        BatterySaver.SetPerfSetting(EPerfSetting.Static);
        game.Frames(4);
        Assert.False(camera.Object.Active);
        saver.Object.Destroy();
        game.Frames(2);
        Assert.True(camera.Object.Active);
    }
}
