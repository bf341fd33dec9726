using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.App.Scenes;
using PawBrawl.App.Timing;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Sparring;

namespace PawBrawl.Modes.ActionWorld.Capture.Practice;

/// <summary>The avatar and one creature after the other, without a land around them. For trying out, tests and measurements.</summary>
public sealed class CapturePractice
{
    static readonly Vector3 s_Start = new(-3.5f, 0, 0.4f), s_Wild = new(1, 0, 0.4f);

    readonly ActionWorldGameUI m_Screen;
    readonly VoduzManager m_Avatar;

    CapturePractice()
    {
        OpenWorld();
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        m_Screen = World.Assets.Load<SceneObject>("ActionWorld/Hud/GameUI")!.Copy(canvas.Object, keepName: true).Get<ActionWorldGameUI>()!;
        m_Avatar = World.Assets.Load<SceneObject>("ActionWorld/Voduz/Voduz")!.Copy(s_Start, Quaternion.Identity).Get<VoduzManager>()!;
        m_Avatar.SetCameraFocus();
    }

    /// <summary>Needs ground at height 0. None when the scene has gone before all was loaded.</summary>
    public static async Task<CapturePractice?> Open()
    {
        var scene = World.Scenes.Active;
        return await SparringMatch.LoadPackages(EBundle.ActionWorld, EBundle.UI) && World.Scenes.Active == scene ? new CapturePractice() : null;
    }

    /// <summary>A capture as out in the lands.</summary>
    /// <param name="spawnRate">How common the creature is, up to 1.</param>
    public Capture Catch(EBuddy species, int age, ENetType net, float spawnRate = 0)
    {
        m_Avatar.CaptureNet!.ChangeNetEquipped(new CaptureNetData(net));
        var (capture, buddy) = Prepare(species, age, spawnRate);
        bool isImpossible = buddy.Stats!.IsImpossibleDifficulty();
        capture.Initialize(buddy, m_Screen.ShowCaptureScreen(isImpossible)!, isImpossible);
        return capture;
    }

    /// <summary>One in which this game comes again and again.</summary>
    public Capture Play(ECaptureQTE game, EDifficultyQTE difficulty, EBuddy species = EBuddy.Vuzizo, int age = 3)
    {
        var (capture, buddy) = Prepare(species, age, spawnRate: 0);
        capture.InitializeDebug(buddy, m_Screen.ShowCaptureScreen(impossible: false)!, [game], difficulty);
        return capture;
    }

    (Capture Capture, BuddyManager Buddy) Prepare(EBuddy species, int age, float spawnRate)
    {
        m_Avatar.Navigator.RigidBody.Teleport(s_Start);
        m_Avatar.StartCapture();
        var buddy = BuddyResourcesHelper.GenerateBuddyStarHollow(species, s_Wild)!;
        buddy.SetBuddyData(DataManager.CreateRandomBuddy(species, null, spawnRate) with { Age = age });
        buddy.BuildBuddyStats();
        return (new SceneObject(nameof(Capture)).Add<Capture>(), buddy);
    }

    /// <summary>The game's cameras and its clock.</summary>
    static void OpenWorld()
    {
        if (!CameraManager.IsInstanciated) World.Assets.Load<SceneObject>("Resources/CameraManager")!.Copy(keepName: true);
        CameraManager.Camera!.Enabled = true;
        var world = new SceneObject("World");
        world.SetActive(false);
        World.Assets.Load<SceneObject>("ActionWorld/WorldShots")!.Copy(world, keepName: true);
        var manager = world.Add<BaseSceneManager>();
        world.SetActive(true);
        manager.ComponentContainer.AddTQComponent<TimeModule>();
    }
}
