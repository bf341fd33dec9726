using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Layout;

namespace PawBrawl.Desktop.Gallery;

/// <summary>Every icon of the interface with its name.</summary>
public sealed class IconExhibit : Exhibit
{
    const string c_Folder = "UI/Icons/";

    public override IEnumerable<string> Names => ["Icons"];

    public override void Show(string name)
    {
        var assets = World.Get<Assets>();
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        assets.Load<SceneObject>("UI/Kit/Stone")!.Copy(canvas.Object);
        var grid = new SceneObject("Grid", canvas.Object);
        (grid.Add<Area>().At, grid.Get<Area>()!.Inset) = (EAnchor.Fill, new Vector4(20));
        grid.Add<Grid>(g => (g.Cell, g.Gap) = (new(88, 96), 0));
        foreach (var file in assets.Files.Where(f => f.Address.StartsWith(c_Folder)).OrderBy(f => f.Address, StringComparer.OrdinalIgnoreCase))
        {
            var cell = new SceneObject(file.Address[c_Folder.Length..], grid);
            cell.Add<Area>();
            var picture = new SceneObject("Picture", cell);
            (picture.Add<Area>().At, picture.Get<Area>()!.Inset) = (EAnchor.Fill, new Vector4(10, 4, 10, 24));
            picture.Add<Image>().Icon = cell.Name;
            var label = new SceneObject("Label", cell);
            (label.Add<Area>().At, label.Get<Area>()!.GivenHeight) = (EAnchor.Bottom, 20);
            label.Add<Text>(t => (t.Value, t.Style, t.FontSize, t.Align) = (cell.Name, "light", 14, new(0.5f)));
        }
    }
}
