using System.Numerics;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface.Drawing;
using PawBrawl.Engine.Interface.Events;
using PawBrawl.Engine.Interface.Fonts;

namespace PawBrawl.Engine.Interface;

/// <summary>
/// All canvases of the running game: lays them out, hands them pointers and keys, and keeps what they look like. Add it
/// after the input. A program without it, such as a match server, may still load interface templates.
/// </summary>
public sealed class UserInterface : LoopSystem
{
    const int c_MostPasses = 12;

    readonly List<Canvas> m_Canvases = [];
    readonly List<Area> m_Waiting = [];
    readonly Dictionary<Canvas, DrawList> m_Lists = new(ReferenceEqualityComparer.Instance);
    readonly List<Control> m_Moving = [];
    readonly List<(Canvas, DrawList)> m_Shown = [];
    bool m_IsSorted;
    int m_ThemeVersion, m_AtlasVersion;

    public UserInterface()
    {
        Current = this;
        string folder = World.Options.DataFolder;
        Atlas = new FieldAtlas(folder.Length > 0 ? Path.Combine(folder, "Cache", "letters.bin") : "");
        Pointers = new Pointers(this);
        Focus = new Focus(this);
    }

    /// <summary>The running game's; none in programs without an interface.</summary>
    public static UserInterface? Current { get; private set; }

    public Pointers Pointers { get; }
    public Focus Focus { get; }
    public Typefaces Faces => field ??= new Typefaces();

    public Theme Theme
    {
        get
        {
            if (field == null || field.IsDestroyed) field = World.Loop.TryGet<Assets>()?.Find(typeof(Theme), Theme.c_Address, "") as Theme ?? new Theme();
            return field;
        }
    }

    public FieldAtlas Atlas { get; }
    public RowTable Rows { get; } = new();

    /// <summary>Pixels.</summary>
    public Vector2 ScreenSize
    {
        get;
        set
        {
            if (field == value || value.X < 1 || value.Y < 1) return;
            field = value;
            foreach (var canvas in m_Canvases.ToArray()) canvas.Resize();
        }
    } = new(1280, 720);

    /// <summary>Pixels that the device hides at the left, top, right and bottom edge.</summary>
    public Vector4 HiddenEdges { get; set; }

    /// <summary>The machine's clipboard; the window keeps the two in step.</summary>
    public string Clipboard { get => ReadClipboard?.Invoke() ?? m_Clipboard; set { m_Clipboard = value; WriteClipboard?.Invoke(value); } }
    string m_Clipboard = "";

    public Func<string>? ReadClipboard { get; set; }
    public Action<string>? WriteClipboard { get; set; }

    /// <summary>Presses are lost just now, as while a screen opens. Scripts wait for its end.</summary>
    public Func<bool>? IsDeaf { get; set; }

    /// <summary>What controls were told in this frame was lost.</summary>
    internal bool WasDeaf { get; private set; }

    /// <summary>Somebody is pressing a control, not the game by itself. Comes before what the press does, also when the control does not answer.</summary>
    public event Action<Control>? Pressing;

    /// <summary>Finds the text of an id in the player's language.</summary>
    public Func<string, string>? Texts { get; set; }

    /// <summary>From the bottom to the top.</summary>
    public IReadOnlyList<Canvas> Canvases
    {
        get
        {
            Sort();
            return m_Canvases;
        }
    }

    /// <summary>Grows with everything that may change what a pointer meets.</summary>
    internal int Changes { get; set; }

    /// <summary>Grows when objects come, go or move to another place in any canvas.</summary>
    internal int TreeVersion { get; private set; }

    /// <summary>Whatever a listener does, the press goes on.</summary>
    internal void TellPressing(Control control)
    {
        try { Pressing?.Invoke(control); }
        catch (Exception e) { Log.Error(e, control); }
    }

    public string FindText(string id) => Texts?.Invoke(id) ?? id;

    internal void Add(Canvas canvas)
    {
        m_Canvases.Add(canvas);
        OrderChanged();
    }

    internal void Remove(Canvas canvas)
    {
        m_Canvases.Remove(canvas);
        m_Lists.Remove(canvas);
        OrderChanged();
    }

    internal void TreeChanged()
    {
        TreeVersion++;
        Changes++;
    }

    /// <summary>Something above them fades or is switched off: those that are painted by themselves look different too.</summary>
    internal void MarkCanvasesBelow(SceneObject group)
    {
        foreach (var canvas in m_Canvases)
            if (!canvas.IsStale && canvas.OwnOrder && canvas.Object.IsBelow(group)) canvas.IsStale = true;
    }

    /// <summary>Canvases may have to be drawn in another order.</summary>
    internal void OrderChanged()
    {
        TreeChanged();
        m_IsSorted = false;
    }

    /// <summary>The contents changed: all areas whose size or order may follow are looked at again.</summary>
    internal void MarkLayout(Area area)
    {
        while (true)
        {
            area.NeedsLayout = true;
            if (area.Parent is not { } parent || !area.IsInStack && !parent.FollowsContents && !parent.IsInStack) break;
            area = parent;
        }
        m_Waiting.Add(area);
    }

    /// <summary>Only the size changed: what is inside is looked at again.</summary>
    internal void MarkArrange(Area area)
    {
        if (area.NeedsLayout) return;
        area.NeedsLayout = true;
        m_Waiting.Add(area);
    }

    /// <summary>Settles all that waits below an area.</summary>
    internal void LayoutNow(Area top)
    {
        for (int pass = 0; pass < c_MostPasses; pass++)
        {
            var due = m_Waiting.FindAll(a => a.IsDestroyed || a == top || IsBelow(a, top) || IsBelow(top, a));
            if (due.Count == 0) return;
            m_Waiting.RemoveAll(due.Contains);
            Settle(due);
        }
    }

    protected internal override void BeginFrame()
    {
        WasDeaf = IsDeaf?.Invoke() == true;
        Pointers.Update();
        Focus.Update();
    }

    protected internal override void Layout()
    {
        for (int i = m_Moving.Count - 1; i >= 0; i--)
            if (m_Moving[i].IsDestroyed || !m_Moving[i].Move(World.Clock.RealDelta)) m_Moving.RemoveAt(i);
        for (int pass = 0; pass < c_MostPasses && m_Waiting.Count > 0; pass++)
        {
            var due = m_Waiting.ToArray();
            m_Waiting.Clear();
            Settle(due);
        }
    }

    protected internal override void Stop()
    {
        Atlas.Stop();
        Current = null;
    }

    /// <summary>A control changes its look over the next frames.</summary>
    internal void KeepMoving(Control control)
    {
        if (!m_Moving.Contains(control)) m_Moving.Add(control);
    }

    /// <summary>
    /// What each canvas looks like now, from the bottom to the top. Only those that changed are painted again. For
    /// whoever shows them.
    /// </summary>
    public IReadOnlyList<(Canvas Canvas, DrawList List)> Paint()
    {
        m_Shown.Clear();
        Atlas.Collect();
        bool all = Rows.StartAgainWhenFull() | Atlas.StartAgainWhenFull() | m_ThemeVersion != Theme.Version;
        bool filled = m_AtlasVersion != Atlas.Version;
        (m_ThemeVersion, m_AtlasVersion) = (Theme.Version, Atlas.Version);
        Sort();
        foreach (var canvas in m_Canvases)
        {
            if (!canvas.SortsItself) continue;
            if (!m_Lists.TryGetValue(canvas, out var list))
            {
                m_Lists[canvas] = list = new DrawList();
                canvas.IsStale = true;
            }
            if (canvas.IsStale || all || filled && canvas.HasGaps)
            {
                canvas.IsStale = false;
                canvas.HasGaps = new CanvasPainter(this, list, canvas).Paint();
            }
            m_Shown.Add((canvas, list));
        }
        return m_Shown;
    }

    /// <summary>Whether a menu covers the whole screen, so that nobody sees the world.</summary>
    public bool HidesWorld()
    {
        foreach (var (canvas, list) in Paint())
            if (list.CoversAll && canvas.Root.Kind != ECanvas.World) return true;
        return false;
    }

    /// <summary>Where a point of the screen meets a canvas standing in the world.</summary>
    internal bool ToWorldCanvas(Canvas canvas, Vector2 pixel, out Vector3 point)
    {
        point = default;
        if (Visuals.Current.Cameras.Find(c => c.Target == null && c.Sees(canvas.Object.Layer)) is not { } camera) return false;
        var (origin, direction) = camera.ScreenToRay(pixel);
        var normal = canvas.Object.Forward;
        float towards = Vector3.Dot(direction, normal);
        if (MathF.Abs(towards) < 1e-5f) return false;
        float distance = Vector3.Dot(canvas.Object.Position - origin, normal) / towards;
        point = origin + direction * distance;
        return distance > 0;
    }

    static void Settle(IEnumerable<Area> due)
    {
        foreach (var area in due)
            if (!area.IsDestroyed && area.NeedsLayout && area.Object.ActiveInHierarchy) area.Settle();
    }

    static bool IsBelow(Area area, Area top)
    {
        for (var o = area.Object.Parent; o != null; o = o.Parent)
            if (o == top.Object) return true;
        return false;
    }

    void Sort()
    {
        if (m_IsSorted) return;
        m_IsSorted = true;
        // Stable, so that later ones of the same order lie on top.
        var places = m_Canvases.Select(c => (Canvas: c, Place: PlaceInTree(c))).ToList();
        var sorted = places.OrderBy(p => p.Canvas, Comparer<Canvas>.Create((a, b) => a.CompareTo(b)))
            .ThenBy(p => p.Place, Comparer<int[]>.Create((a, b) => a.AsSpan().SequenceCompareTo(b))).Select(p => p.Canvas).ToList();
        m_Canvases.Clear();
        m_Canvases.AddRange(sorted);
    }

    static int[] PlaceInTree(Canvas canvas)
    {
        var place = new List<int>();
        for (var o = canvas.Object; o != null; o = o.Parent) place.Insert(0, o.SiblingIndex);
        return [.. place];
    }
}
