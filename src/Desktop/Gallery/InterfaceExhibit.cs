using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Desktop.Gallery;

/// <summary>Every template in UI/Gallery on a canvas: the kit's controls, and whole screens made of them.</summary>
public sealed class InterfaceExhibit : Exhibit
{
    const string c_Folder = "UI/Gallery/";

    public override IEnumerable<string> Names => World.Get<Assets>().Files
        .Where(f => f.Address.StartsWith(c_Folder) && !f.Address.EndsWith("Card")).Select(f => f.Address[c_Folder.Length..]).Order();

    public override void Show(string name)
    {
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        World.Get<Assets>().Load<SceneObject>(c_Folder + name)?.Copy(canvas.Object, keepName: true);
    }
}
