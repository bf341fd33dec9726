using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;

namespace PawBrawl.Desktop.Gallery.Screens;

/// <summary>Every template in UI/Gallery on a canvas: the kit's controls, and what else screens are made of.</summary>
public sealed class InterfaceExhibit : Exhibit
{
    const string c_Folder = "UI/Gallery/";

    public override IEnumerable<string> Names => World.Get<Assets>().Files
        .Where(f => f.Address.StartsWith(c_Folder) && !f.Address.EndsWith("Card") && !f.Address.EndsWith("Tab") && !f.Address.EndsWith("Panels")).Select(f => f.Address[c_Folder.Length..]).Order();

    public override void Show(string name)
    {
        if (name is "PopUp" or "Photos") ShowWorld();
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        var screen = World.Get<Assets>().Load<SceneObject>(c_Folder + name)?.Copy(canvas.Object, keepName: true);
        if (name != "Controls") return;
        foreach (var control in screen!.Find("Hovered")!.GetAll<Control>()) control.OnPointerEnter(new PointerEvent(-1));
        foreach (var control in screen.Find("Pressed")!.GetAll<Control>()) control.OnPointerDown(new PointerEvent(-1));
    }

    /// <summary>Something that moves behind the screens which lie over the game.</summary>
    static void ShowWorld()
    {
        Stand.Build(new(0, 3, 9), new(0, 0.9f, 0));
        string[] cast = ["Vuzizo", "Reduruza", "Duzod"];
        for (int i = 0; i < cast.Length; i++)
        {
            string model = Visuals.Current.Models.Find("Characters").First(m => m.EndsWith("/" + cast[i]));
            var o = new SceneObject(cast[i]) { Position = new((i - 1) * 1.7f, 0, 0), LocalAngles = new(0, (1 - i) * 20, 0) };
            o.Add<Skeleton>(s => s.Model = model);
            o.Add<MeshRenderer>(r => r.Model = model);
        }
    }
}
