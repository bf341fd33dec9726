using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Physics;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Bodies.Panels;
using PawBrawl.Match.Control;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Sparring;

namespace PawBrawl.Game.Tests.Match;

/// <summary>An avatar out in the world, with creatures around it.</summary>
public sealed class ExplorationTests : IDisposable
{
    readonly ArenaGame m_Arena = new();
    readonly VoduzManager m_Avatar;

    public ExplorationTests()
    {
        m_Arena.See();
        var loaded = SparringMatch.LoadPackages(EBundle.ActionWorld);
        m_Arena.Until(() => loaded.IsCompleted);
        new SceneObject("Camera") { Position = new(0, 3, 20) }.Add<Camera>();
        m_Avatar = Place("Voduz/Voduz", Vector3.Zero).Get<VoduzManager>()!;
    }

    public void Dispose() => m_Arena.Dispose();

    [Fact]
    public void The_nearest_wild_creature_is_in_focus_while_the_player_walks()
    {
        Creature(1, wild: false);
        var (near, far) = (Creature(3, wild: true), Creature(5, wild: true));
        m_Arena.Seconds(0.6);
        Assert.Equal(near, m_Avatar.StateControlled!.FocusedBuddy);
        Assert.True(near.Stats!.Capturable);
        near.Object.Position = new(0, 0, 30);
        m_Arena.Seconds(0.6);
        Assert.Equal(far, m_Avatar.StateControlled.FocusedBuddy);
        Assert.False(near.Stats.Capturable);
    }

    [Theory]
    [InlineData(ENetType.Base, "Hard")]
    [InlineData(ENetType.Gold, "Easy")]
    public void Who_looks_at_a_wild_creature_reads_how_hard_it_is_to_catch(ENetType net, string face)
    {
        var canvas = Place("GameCanvas", Vector3.Zero);
        m_Avatar.CaptureNet!.ChangeNetEquipped(new CaptureNetData(net));
        var creature = Creature(3, wild: true);
        creature.SetBuddyData(new BuddyData { Age = 3 });
        m_Arena.Seconds(0.6);
        var panel = Assert.Single(canvas.Find("WorldToScreenUI")!.Children, element => element.Active);
        Assert.Equal([face], panel.Find("Humor")!.Children.Where(f => f.Active).Select(f => f.Name));
        var stars = panel.Find("StarsBar")!.Children.Select(star => star.Get<Image>()!.Sprite).ToArray();
        Assert.Equal(3, stars.Count(star => star == stars[0]));
        m_Avatar.StartCapture();
        m_Arena.Seconds(0.5);
        Assert.False(panel.Active);
    }

    [Fact]
    public void The_net_is_in_the_hand_only_while_he_catches()
    {
        var net = m_Avatar.Object.Find("CatchingNet")!;
        m_Avatar.StartCapture();
        m_Arena.Frames(2);
        Assert.True(net.ActiveInHierarchy);
        Assert.False(m_Avatar.Object.Find("Weapon")!.Active);
        var thrown = m_Avatar.CloneNet()!;
        Assert.Equal(net.Position, thrown.Position);
        m_Avatar.StartPlayerControl();
        m_Arena.Frames(2);
        Assert.False(net.ActiveInHierarchy);
        Assert.True(thrown.ActiveInHierarchy);
        m_Avatar.DestroyCloneNet();
        m_Arena.Frames(1);
        Assert.True(thrown.IsDestroyed);
    }

    [Theory]
    [InlineData(0, -1)]
    [InlineData(0, 1)]
    [InlineData(1, 0)]
    public void The_camera_looks_ahead_of_who_walks_and_keeps_him_in_the_picture(float x, float z)
    {
        World.Assets.Load<SceneObject>("Resources/CameraManager")!.Copy(keepName: true);
        var world = new SceneObject("World");
        world.SetActive(false);
        World.Assets.Load<SceneObject>("ActionWorld/WorldShots")!.Copy(world, keepName: true);
        world.Add<BaseSceneManager>();
        world.SetActive(true);
        m_Arena.Frames(2);
        m_Avatar.DisableCam(false);
        m_Avatar.SetCameraFocus();
        PlayerControls.Move = new(x, z);
        for (int i = 0; i < 10; i++)
        {
            m_Arena.Seconds(0.1);
            var (seen, size) = (CameraManager.Camera!.WorldToScreen(m_Avatar.Object.Position), Visuals.Current.ScreenSize);
            Assert.InRange(seen.X, size.X * 0.1f, size.X * 0.9f);
            Assert.InRange(seen.Y, size.Y * 0.1f, size.Y * 0.9f);
        }
        Assert.True(Vector3.Dot(m_Avatar.CameraTarget.Position - m_Avatar.Object.Position, new(x, 0, z)) > 0.5f);
        PlayerControls.Move = Vector2.Zero;
        m_Arena.Seconds(3);
        Assert.True(Vector3.Distance(m_Avatar.CameraTarget.Position, m_Avatar.Object.Position) < 0.1f);
    }

    [Fact]
    public void Others_can_tell_that_the_player_is_near()
    {
        m_Arena.Frames(2);
        bool IsNear(float x) => PhysicsWorld.Current.OverlapSphere(new(x, 0.5f, 0), 0.1f, World.Layers.Mask("Interactable"), new Collider[1]) > 0;
        Assert.True(IsNear(4));
        Assert.False(IsNear(6));
    }

    [Fact]
    public void Who_is_busy_stands_until_he_is_free()
    {
        PlayerControls.Move = new(0, 1);
        foreach (Action busy in (Action[])[m_Avatar.StartCapture, m_Avatar.GoIntoVariusMenu])
        {
            m_Arena.Seconds(0.3);
            busy();
            m_Arena.Frames(3);
            var stood = m_Avatar.Object.Position;
            m_Arena.Seconds(0.3);
            Assert.Equal(stood.Z, m_Avatar.Object.Position.Z, 2);
            m_Avatar.StartPlayerControl();
            m_Arena.Seconds(0.3);
            Assert.True(m_Avatar.Object.Position.Z > stood.Z + 0.5f);
        }
    }

    [Fact]
    public void Interface_made_for_the_world_stands_above_its_object()
    {
        var panel = new SceneObject("Panel");
        panel.Add<Area>();
        var ui = panel.Add<ActionWorldUI>(u => u.ActionWorldCanvas = true);
        m_Avatar.AddToSelfCanvas(ui);
        m_Arena.Frames(2);
        Assert.Equal((ECanvas.World, "Voduz"), (panel.GetAbove<Canvas>()!.Kind, panel.Parent!.Parent!.Name));
        Assert.Equal(m_Avatar.Object.Position, panel.Position);
    }

    static BuddyManager Creature(float x, bool wild)
    {
        var creature = BuddyResourcesHelper.GenerateBuddyStarHollow(EBuddy.Ridev, new(x, 0, 0))!;
        creature.Wild = wild;
        return creature;
    }

    static SceneObject Place(string name, Vector3 position) => AssetLoader.LoadAsset<SceneObject>(EBundle.ActionWorld, name)!.Copy(position, Quaternion.Identity, keepName: true);
}
