using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Desktop.Gallery.Places;

/// <summary>The places of the game as their scene files have them, each from where the game looks at it.</summary>
public sealed class PlaceExhibit : Exhibit
{
    static readonly (string Name, string Scene, Vector3 Eye, Vector3 Target, float FieldOfView)[] s_Views =
    [
        ("LD02", "LD02", new(0, 14.5f, 15.5f), new(0, 0, -0.5f), 30),
        ("LD02-deposit", "LD02", new(17, 13, 25), new(17, 0, 9), 30),
        ("LD02-rim", "LD02", new(4, 11, -9), new(4, 0, -27), 30),
        ("LD04", "LD04", new(0, 14.5f, 15.5f), new(0, 0, -0.5f), 30),
        ("LD04-gate", "LD04", new(-2, 12, -9), new(-1, 0, -25), 32),
        ("LD04-map", "LD04", new(0, 88, 30), new(0, 0, 0), 50),
        ("Lobby", "", new(0, 2.3f, 10), new(0, 1.34f, 0), 23.6f),
        ("Course", "Course", new(0, 19, 25), new(0, 0, 1), 34),
        ("Course-ramp", "Course", new(-7, 3.6f, 16), new(-3.6f, 0.8f, 8), 30),
        ("LD02-map", "LD02", new(0, 88, 30), new(0, 0, 0), 50),
        ("Meadow", "ActionWorld/Meadow/Place", new(0.3f, 13, 14.6f), new(0.3f, 0, 0.7f), 40),
        ("Sand", "ActionWorld/Sand/Place", new(0.2f, 13, 12.6f), new(0.2f, 0, -1.3f), 40),
        ("Rock", "ActionWorld/Rock/Place", new(0, 13, 12), new(0, 0, -1.9f), 40),
        ("Town", "ActionWorld/Town/Place", new(0, 13, 14.2f), new(0, 0, 0.3f), 40),
        ("Snow", "ActionWorld/Snow/Place", new(0.6f, 13, 12), new(0.6f, 0, -1.9f), 40),
        ("RestStop", "ActionWorld/Facilities/Indoor/RestStop", new(0, 9.5f, 8.9f), new(0, 0.6f, -0.6f), 40),
        ("LDFTUE", "LDFTUE", new(0, 14.1f, 29.6f), new(0, 0, 14.1f), 30),
        ("LDFTUE-map", "LDFTUE", new(-38, 50, 0), new(0, 0, 0), 50),
        ("Battle", "Battle/Place", new(0, 12.6f, 22.5f), new(0, 1.45f, -2.2f), 32),
    ];

    public override IEnumerable<string> Names => s_Views.Select(v => v.Name);

    public override void Show(string name)
    {
        var (_, scene, eye, target, fieldOfView) = s_Views.First(v => v.Name == name);
        if (scene.Contains('/')) World.Assets.Load<SceneObject>(scene)!.Copy();
        else if (scene.Length > 0) World.Scenes.Load(scene, additive: true);
        else
        {
            World.Assets.Load<SceneObject>("MainMenu/Sunrise")?.Copy();
            PutTeam();
        }
        Stand.Look(eye, target, fieldOfView);
    }

    /// <summary>The avatar and three buddies where the lobby puts them.</summary>
    static void PutTeam()
    {
        var platform = World.Assets.Load<SceneObject>("UI/PawBrawl/Platforms/MainMenuLobbyPlatformMesh")!.Copy();
        foreach (var (anchor, character) in new[] { ("Avatar", "Voduz"), ("Buddy0", "Vuzizo"), ("Buddy1", "Duzod"), ("Buddy2", "Vuvavuvez") })
        {
            var o = World.Assets.Load<SceneObject>($"Characters/{character}/{character}")!.Copy(platform.Find(anchor));
            foreach (var renderer in o.GetAll<MeshRenderer>(true)) renderer.Material.SetColor("_TeamColor", Color.Parse("2E9BFF"));
        }
    }
}
