using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Desktop.Gallery;

/// <summary>
/// The gallery's list of names to click, over whatever it shows. Escape opens and closes it, page up and down go to the
/// neighbours.
/// </summary>
public sealed class GalleryMenu : LoopSystem
{
    readonly GalleryViewer m_Viewer;
    readonly SceneObject m_Menu, m_List, m_Open;
    readonly Dictionary<string, SceneObject> m_Items = [];

    public GalleryMenu(GalleryViewer viewer)
    {
        m_Viewer = viewer;
        var canvas = new SceneObject("GalleryCanvas");
        canvas.Add<Canvas>(c => (c.Layer, c.Order) = (Canvas.c_Layers - 1, Canvas.c_LastOrder));
        World.Scenes.Keep(canvas);
        m_Menu = World.Get<Assets>().Load<SceneObject>("UI/Tools/GalleryMenu")!.Copy(canvas, keepName: true);
        m_List = m_Menu.Find("List")!;
        m_Open = m_Menu.Find("OpenButton")!;
        m_Open.Get<Button>()!.Clicked += () => Open(true);
        m_List.Find("CloseButton")!.Get<Button>()!.Clicked += () => Open(false);
        m_List.Find("Filter")!.Get<InputField>()!.Changed += Filter;
        Filter("");
        Open(true);
    }

    protected override void BeginFrame()
    {
        var input = World.Get<InputDevices>();
        if (input.WentDown(EKey.Escape)) Open(!m_List.Active);
        if (input.WentDown(EKey.PageDown)) m_Viewer.Step(1);
        if (input.WentDown(EKey.PageUp)) m_Viewer.Step(-1);
    }

    void Choose(string name)
    {
        m_Viewer.Show(name);
        Open(false);
    }

    void Open(bool open)
    {
        m_List.SetActive(open);
        m_Open.SetActive(!open);
        foreach (var (name, item) in m_Items) item.Get<Image>()!.Style = name == m_Viewer.Current ? "row-own" : "row";
    }

    /// <summary>Addresses are many, so they are listed only for whoever types a part of them.</summary>
    void Filter(string part)
    {
        foreach (string name in m_Viewer.Names)
        {
            bool isListed = name.Contains(part, StringComparison.OrdinalIgnoreCase) && (part.Length > 0 || !name.Contains('/'));
            if (isListed && !m_Items.ContainsKey(name)) m_Items[name] = MakeItem(name);
            if (m_Items.TryGetValue(name, out var item)) item.SetActive(isListed);
        }
    }

    SceneObject MakeItem(string name)
    {
        var template = m_List.Find("Item")!;
        var item = template.Copy(template.Parent);
        item.Name = name;
        item.Find("Label")!.Get<Text>()!.Value = name;
        item.Get<Button>()!.Clicked += () => Choose(name);
        return item;
    }
}
