using System.Collections;
using PawBrawl.App.Cameras;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Desktop.Gallery;

/// <summary>The game's cameras in the arena: they follow somebody, blend to a view from above, cut to a close one, and shake.</summary>
public sealed class CameraExhibit : Exhibit
{
    /// <summary>Walks in a circle around the arena's middle.</summary>
    sealed class Walker : Component
    {
        const float c_Radius = 4, c_Pace = 0.7f;

        protected override void OnUpdate()
        {
            float angle = (float)World.Time * c_Pace;
            Object.Position = new(MathF.Cos(angle) * c_Radius, 0, MathF.Sin(angle) * c_Radius);
            Object.LocalAngles = new(0, -angle / Angles.ToRadians, 0);
        }
    }

    public override IEnumerable<string> Names => ["Cameras"];

    public override void Show(string name)
    {
        if (!CameraManager.IsInstanciated) World.Assets.Load<SceneObject>("Resources/CameraManager")!.Copy(keepName: true);
        CameraManager.Camera!.Enabled = true;
        World.Scenes.Load("LD02", additive: true);

        var walker = new SceneObject("Walker");
        string model = Visuals.Current.Models.Find("Characters").First(m => m.EndsWith("/Vuzizo"));
        walker.Add<Skeleton>(s => s.Model = model);
        walker.Add<MeshRenderer>(r => r.Model = model);
        walker.Add<Walker>();

        var arena = new SceneObject("Arena");
        arena.SetActive(false);
        World.Assets.Load<SceneObject>("PawBrawl/ArenaShots")!.Copy(arena, keepName: true);
        var manager = arena.Add<BaseSceneManager>();
        arena.SetActive(true);
        manager.StartRoutine(Play(walker));
    }

    static IEnumerator Play(SceneObject walker)
    {
        while (true)
        {
            CameraManager.SwapCamera(ECameraType.PawBrawlVoduz, null, walker, cut: false);
            Log.Info("Camera: follows");
            yield return Wait.Seconds(4);
            CameraManager.SwapCamera(ECameraType.PawBrawl, cut: false);
            Log.Info("Camera: blends");
            yield return Wait.Seconds(3);
            CameraManager.SwapCamera(ECameraType.PawBrawlVoduzDeath, null, walker, cut: true);
            Log.Info("Camera: cut");
            yield return Wait.Seconds(2);
            CameraManager.Shake(1, 1.5f);
            Log.Info("Camera: shakes");
            yield return Wait.Seconds(3);
        }
    }
}
