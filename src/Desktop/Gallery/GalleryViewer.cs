using System.Reflection;
using PawBrawl.Engine;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Desktop.Gallery;

/// <summary>Shows one exhibit after the other, each in a scene of its own.</summary>
public sealed class GalleryViewer : LoopSystem
{
    readonly List<(string Name, Exhibit Exhibit)> m_All = [];
    int m_Current = -1;

    public GalleryViewer(params ReadOnlySpan<Assembly> assemblies)
    {
        foreach (var assembly in assemblies)
            foreach (var type in assembly.GetTypes().Where(t => t.IsSubclassOf(typeof(Exhibit)) && !t.IsAbstract).OrderBy(t => t.Name))
            {
                var exhibit = (Exhibit)Activator.CreateInstance(type)!;
                m_All.AddRange(exhibit.Names.Select(name => (name, exhibit)));
            }
    }

    public IEnumerable<string> Names => m_All.Select(e => e.Name);

    public string Current => m_Current < 0 ? "" : m_All[m_Current].Name;

    /// <summary>False for an unknown name; the first part of a name is enough, or the last of an address.</summary>
    public bool Show(string name)
    {
        int index = m_All.FindIndex(e => e.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
        if (index < 0) index = m_All.FindIndex(e => e.Name.StartsWith(name, StringComparison.OrdinalIgnoreCase));
        if (index < 0) index = m_All.FindIndex(e => e.Name.EndsWith('/' + name, StringComparison.OrdinalIgnoreCase));
        if (index < 0) return false;
        Show(index);
        return true;
    }

    public void Step(int by) => Show(((m_Current + by) % m_All.Count + m_All.Count) % m_All.Count);

    void Show(int index)
    {
        m_Current = index;
        // Exhibits bring cameras of their own.
        foreach (var root in World.Scenes.Kept.Objects)
            foreach (var camera in root.GetAll<Camera>()) camera.Enabled = false;
        // Whoever leafs through quickly would find the places of all that he has passed, one in the other.
        World.Scenes.StopLoading();
        var old = World.Scenes.All.ToArray();
        World.Scenes.SetActive(World.Scenes.Create("Gallery " + m_All[index].Name));
        foreach (var scene in old) World.Scenes.Unload(scene.Name);
        m_All[index].Exhibit.Show(m_All[index].Name);
        Log.Info($"Gallery: {m_All[index].Name} ({index + 1} of {m_All.Count})");
    }
}
