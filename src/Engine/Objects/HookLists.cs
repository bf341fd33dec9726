/*
 * Keeps rows of components, sorted by order, for each of the three per-frame hooks and calls them
 * row by row. A waking component that has not started yet enters through AddStart; RunStarts calls
 * its Start, which then calls Add. Add finds out by reflection, once per type, which hooks are
 * overridden and lists the component just for those. Component.Slots holds its index in each row,
 * or -1, so Remove needs no search; it leaves a hole that the next run closes before walking the
 * row.
 */
using System.Collections.Concurrent;
using System.Reflection;
using PawBrawl.Engine.Programs;

namespace PawBrawl.Engine;

/// <summary>Who wants which per-frame hook, in order. Components join after their first-frame hook.</summary>
sealed class HookLists
{
    enum EHook { Fixed, Frame, Late }

    sealed record Wishes(int Order, bool[] Hooks);

    /// <summary>Components of one order. Leaving makes a hole, so that nobody moves while the list is walked.</summary>
    sealed class Row(int order)
    {
        public readonly int Order = order;
        public Component?[] Items = new Component?[16];
        public int Count, Holes;
    }

    static readonly ConcurrentDictionary<Type, Wishes> s_Wishes = new();
    readonly List<Row>[] m_Rows = [[], [], []];
    readonly List<Component> m_Starts = [];

    public FrameRecord? Record { get; init; }

    /// <summary>
    /// A component that sleeps and wakes again before its first frame is listed twice. Its Start
    /// does nothing the second time, nor while it is asleep.
    /// </summary>
    public void AddStart(Component c) => m_Starts.Add(c);

    public void Add(Component c)
    {
        var wishes = s_Wishes.GetOrAdd(c.GetType(), WishesOf);
        for (int hook = 0; hook < 3; hook++)
        {
            if (!wishes.Hooks[hook] || c.Slots[hook] >= 0) continue;
            var row = RowOf(m_Rows[hook], wishes.Order);
            if (row.Count == row.Items.Length) Array.Resize(ref row.Items, row.Count * 2);
            c.Slots[hook] = row.Count;
            row.Items[row.Count++] = c;
        }
    }

    public void Remove(Component c)
    {
        for (int hook = 0; hook < 3; hook++)
        {
            if (c.Slots[hook] < 0) continue;
            var row = RowOf(m_Rows[hook], s_Wishes[c.GetType()].Order);
            row.Items[c.Slots[hook]] = null;
            row.Holes++;
            c.Slots[hook] = -1;
        }
    }

    /// <summary>First-frame hooks, also of what they themselves add.</summary>
    public void RunStarts()
    {
        for (int i = 0; i < m_Starts.Count; i++)
        {
            m_Starts[i].Start();
            Record?.EndPart(m_Starts[i].GetType().Name, null);
        }
        m_Starts.Clear();
    }

    public void RunFixed() => Run(EHook.Fixed);
    public void RunFrame() => Run(EHook.Frame);
    public void RunLate() => Run(EHook.Late);

    void Run(EHook hook)
    {
        var rows = m_Rows[(int)hook];
        for (int r = 0; r < rows.Count; r++)
        {
            var row = rows[r];
            if (row.Holes > 0) Close(row, (int)hook);
            // The end is fixed before the walk, so a component that joins this row meanwhile is
            // first called in the next run.
            for (int i = 0, end = row.Count; i < end; i++)
            {
                // Walk advances i itself. After an error i still points at the component that
                // threw, and the loop goes on with the one after it.
                try { Walk(row, hook, ref i, end); }
                catch (Exception e) { Log.Error(e, row.Items[i]); }
            }
            // A hook may have brought in the first component of a lower order.
            r = rows.IndexOf(row);
        }
    }

    void Walk(Row row, EHook hook, ref int i, int end)
    {
        for (; i < end; i++)
        {
            var c = row.Items[i];
            // The cast compares plain references, because the == of EngineObject also treats
            // destroyed objects as null; here only holes are skipped.
            if ((object?)c == null) continue;
            if (hook == EHook.Frame) c.Update();
            else if (hook == EHook.Late) c.LateUpdate();
            else c.FixedUpdate();
            Record?.EndPart(c.GetType().Name, null);
        }
    }

    static void Close(Row row, int hook)
    {
        int to = 0;
        for (int i = 0; i < row.Count; i++)
        {
            var c = row.Items[i];
            if ((object?)c == null) continue;
            // Items A, hole, B, hole, C become A, B, C with slots 0, 1, 2, so the calling order is
            // kept.
            row.Items[to] = c;
            c.Slots[hook] = to++;
        }
        Array.Clear(row.Items, to, row.Count - to);
        row.Count = to;
        row.Holes = 0;
    }

    static Row RowOf(List<Row> rows, int order)
    {
        int i = 0;
        while (i < rows.Count && rows[i].Order < order) i++;
        // Rows stay sorted by order and are never dropped, so Remove finds the row that Add used.
        if (i == rows.Count || rows[i].Order != order) rows.Insert(i, new Row(order));
        return rows[i];
    }

    static Wishes WishesOf(Type type) => new(
        type.GetCustomAttribute<UpdateOrderAttribute>(true)?.Order ?? 0,
        [Overrides(type, "OnFixedUpdate"), Overrides(type, "OnUpdate"), Overrides(type, "OnLateUpdate")]);

    /// <summary>
    /// An override in any class between Component and this type counts, not just one in the type
    /// itself.
    /// </summary>
    static bool Overrides(Type type, string hook) =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, [])!.DeclaringType != typeof(Component);
}
