using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Layout;

namespace PawBrawl.Desktop.Gallery.Screens;

/// <summary>Every icon there is with its name, a sheet at a time.</summary>
public sealed class IconExhibit : Exhibit
{
    const string c_Sheet = "Icons";
    const int c_OnOneSheet = 98;

    static string[][] Sheets => [.. World.Assets.Files.Where(f => f.Extension == ".icon").Select(f => f.Address)
        .OrderBy(a => !a.StartsWith("UI/Icons/")).ThenBy(a => a, StringComparer.OrdinalIgnoreCase).Chunk(c_OnOneSheet)];

    public override IEnumerable<string> Names => Sheets.Select((_, i) => $"{c_Sheet}{i + 1}");

    public override void Show(string name)
    {
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        World.Assets.Load<SceneObject>("UI/Kit/Stone")!.Copy(canvas.Object);
        var grid = new SceneObject("Grid", canvas.Object);
        (grid.Add<Area>().At, grid.Get<Area>()!.Inset) = (EAnchor.Fill, new Vector4(20));
        grid.Add<Grid>(g => (g.Cell, g.Gap) = (new(88, 96), 0));
        foreach (string icon in Sheets[int.Parse(name[c_Sheet.Length..]) - 1])
        {
            var cell = new SceneObject(Path.GetFileName(icon), grid);
            cell.Add<Area>();
            var picture = new SceneObject("Picture", cell);
            (picture.Add<Area>().At, picture.Get<Area>()!.Inset) = (EAnchor.Fill, new Vector4(10, 4, 10, 24));
            picture.Add<Image>().Icon = icon;
            var label = new SceneObject("Label", cell);
            (label.Add<Area>().At, label.Get<Area>()!.GivenHeight) = (EAnchor.Bottom, 20);
            label.Add<Text>(t => (t.Value, t.Style, t.FontSize, t.Align, t.Fit) = (cell.Name, "light", 14, new(0.5f), ETextFit.Shrink));
        }
    }
}
