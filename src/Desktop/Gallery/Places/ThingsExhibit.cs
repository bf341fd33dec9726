using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Desktop.Gallery.Places;

/// <summary>What is found, thrown, summoned or carried, a folder of the content at a time.</summary>
public sealed class ThingsExhibit : Exhibit
{
    const int c_InARow = 6;

    public override IEnumerable<string> Names => ["Pickups", "Weapons", "Ultimates", "Units", "Nets"];

    public override void Show(string name)
    {
        Stand.Build(new(0, 6.4f, 11), new(0, 0.5f, -0.6f), 33);
        var models = Visuals.Current.Models.Find(name).ToList();
        for (int i = 0; i < models.Count; i++)
        {
            int row = i / c_InARow, inRow = Math.Min(c_InARow, models.Count - row * c_InARow);
            var thing = new SceneObject(models[i]) { LocalAngles = new(0, 20, 0) };
            var renderer = thing.Add<MeshRenderer>(r => r.Model = models[i]);
            renderer.Material.SetColor("_TeamColor", Color.Parse("2E9BFF"));

            // everything is brought to the same size and put with its middle on its place
            var mesh = Visuals.Current.Models.Load(models[i], Engine.Models.EModelDetail.Match);
            float scale = 1.5f / (mesh.Max - mesh.Min).Length();
            thing.LocalScale = new(scale);
            var middle = (mesh.Min + mesh.Max) / 2 * scale;
            thing.Position = new Vector3((i % c_InARow - (inRow - 1) / 2f) * 1.6f, 0.75f, 1.8f - row * 1.9f)
                - Vector3.Transform(middle, Quaternion.CreateFromYawPitchRoll(20 * MathF.PI / 180, 0, 0));
        }
    }
}
