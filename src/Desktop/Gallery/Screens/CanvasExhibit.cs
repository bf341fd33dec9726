using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Desktop.Gallery.Screens;

/// <summary>A canvas that stands in the world, and a model that stands in a canvas.</summary>
public sealed class CanvasExhibit : Exhibit
{
    const int c_MenuLayer = 9;

    public override IEnumerable<string> Names => ["WorldAndCanvas"];

    public override void Show(string name)
    {
        var eye = Stand.Build(new(0, 3, 9), new(0, 1.4f, 0));
        eye.CullingMask &= ~(1u << c_MenuLayer);
        Place("Vuzizo", Vector3.Zero, 0);

        var sign = new SceneObject("Sign") { Position = new(0, 2.7f, 0), LocalScale = new(0.008f) };
        sign.LookAt(eye.Object.Position);
        sign.Add<Canvas>(c => c.Kind = ECanvas.World);
        sign.Get<Area>()!.SizeDelta = new(340, 72);
        World.Get<Assets>().Load<SceneObject>("UI/Kit/Button")!.Copy(sign).Get<Caption>()!.Text = "FEED ME";

        var canvas = new SceneObject("Canvas").Add<Canvas>();
        var card = World.Get<Assets>().Load<SceneObject>("UI/Kit/Sheet")!.Copy(canvas.Object);
        var area = card.Get<Area>()!;
        (area.GivenSize, area.Pos, area.At) = (new(300, 420), new(24, 24), EAnchor.TopRight);
        var model = Place("Reduruza", new(0, 100, 0), c_MenuLayer);
        var camera = new SceneObject("MenuCamera") { Position = model.Position + new Vector3(0.6f, 1.1f, 4) };
        camera.LookAt(model.Position + new Vector3(0, 0.7f, 0));
        var view = new SceneObject("View", card);
        view.Add<Area>().At = EAnchor.Fill;
        view.Add<ModelView>().Camera = camera.Add<Camera>(c => (c.Clear, c.Background, c.CullingMask) = (EClear.Color, Color.Clear, 1u << c_MenuLayer));
    }

    static SceneObject Place(string name, Vector3 position, int layer)
    {
        string model = Visuals.Current.Models.Find("Characters").First(m => m.EndsWith("/" + name));
        var o = new SceneObject(name) { Position = position, Layer = layer };
        o.Add<Skeleton>(s => s.Model = model);
        o.Add<MeshRenderer>(r => r.Model = model);
        return o;
    }
}
