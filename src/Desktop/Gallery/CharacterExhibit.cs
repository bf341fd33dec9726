using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Desktop.Gallery;

/// <summary>Every model of the characters' package on a lawn, from four sides.</summary>
public sealed class CharacterExhibit : Exhibit
{
    public override IEnumerable<string> Names => Visuals.Current.Models.Find("Characters").Select(Path.GetFileName)!;

    public override void Show(string name)
    {
        string model = Visuals.Current.Models.Find("Characters").First(m => m.EndsWith("/" + name));
        Stand.Build(new(0, 2.3f, 7.6f), new(0, 0.6f, 0), 18.5f);
        float[] yaws = [0, 40, 100, 200];
        for (int i = 0; i < yaws.Length; i++)
        {
            var o = new SceneObject(name) { Position = new((i - 1.5f) * 1.05f, 0, 0), LocalAngles = new(0, yaws[i], 0) };
            o.Add<Skeleton>(s => s.Model = model);
            o.Add<MeshRenderer>(r => r.Model = model).Material.SetColor("_TeamColor", Color.Parse("2E9BFF"));
        }
    }
}
