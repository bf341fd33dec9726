using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Desktop.Gallery.Places;

/// <summary>Everything that places are made of, in rows.</summary>
public sealed class SceneryExhibit : Exhibit
{
    public override void Show(string name)
    {
        Stand.Build(new(0, 9, 17), new(0, 0.2f, -1.5f), 34);
        var stone = World.Get<Assets>().Load<Material>("Common/Scenery/OldStone");
        int i = 0;
        foreach (string model in Visuals.Current.Models.Find("Common/Scenery"))
        {
            var o = new SceneObject(model) { Position = new((i % 7 - 3) * 3.1f, 0, i / 7 * 3.6f - 6) };
            i++;
            o.Add<Prop>(p => (p.Model, p.SharedMaterials) = (model, stone != null ? [stone] : []));
        }
    }
}
