using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Layout;
using PawBrawl.UI.Looks;

namespace PawBrawl.Desktop.Gallery.Screens;

/// <summary>All name cards side by side.</summary>
public sealed class NameCardExhibit : Exhibit
{
    const string c_Folder = "UI/NameCards/";

    public override IEnumerable<string> Names => ["NameCards"];

    public override void Show(string name)
    {
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        World.Assets.Load<SceneObject>("UI/Kit/Stone")!.Copy(canvas.Object);
        var grid = new SceneObject("Grid", canvas.Object);
        (grid.Add<Area>().At, grid.Get<Area>()!.Inset) = (EAnchor.Fill, new Vector4(20));
        grid.Add<Grid>(g => (g.Cell, g.Gap) = (new(302, 132), 8));
        foreach (string card in World.Assets.Files.Where(static file => file.Extension == ".xml" && file.Address.StartsWith(c_Folder)).Select(static file => file.Address[c_Folder.Length..]).Order())
        {
            var cell = new SceneObject(card, grid);
            cell.Add<Area>();
            CardView.Show(card, cell.Add<Image>());
        }
    }
}
