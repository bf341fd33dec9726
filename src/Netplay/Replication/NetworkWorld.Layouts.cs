namespace PawBrawl.Netplay.Replication;

/// <summary>How the objects of the session are built. The server numbers the layouts, so that peers name them by a number.</summary>
public sealed partial class NetworkWorld
{
    readonly Dictionary<string, ObjectLayout> m_LayoutOf = [];
    readonly List<ObjectLayout> m_Layouts = [];

    internal IReadOnlyList<ObjectLayout> Layouts => m_Layouts;

    internal bool Knows(ObjectLayout layout) => m_LayoutOf.ContainsKey(layout.Key);

    /// <summary>A server was told before anybody came what its players make. Only the very first of them brings anything else.</summary>
    internal bool KnowsAll { get; private set; }

    /// <summary>For a server before anybody is there: kinds of another session, numbered as they are there.</summary>
    internal void Know(IEnumerable<ObjectLayout> layouts)
    {
        foreach (var known in layouts)
        {
            var own = new ObjectLayout(known.Source, known.Schema, known.PartWords, known.Kinds) { Number = m_Layouts.Count };
            m_Layouts.Add(m_LayoutOf[own.Key] = own);
            KnowsAll = true;
        }
    }

    internal ObjectLayout AddLayout(ObjectLayout layout)
    {
        if (!m_LayoutOf.TryAdd(layout.Key, layout)) layout = m_LayoutOf[layout.Key];
        if (layout.Number >= 0) return layout;
        layout.Number = m_Layouts.Count;
        m_Layouts.Add(layout);
        if (IsServer) layout.Write(Emit(EEvent.Layout, NextTick).Body);
        return layout;
    }

    /// <summary>Numbers are given by the server alone, so a player's own layout waits for its own.</summary>
    ObjectLayout LayoutOf(string source, int place, NetworkBehaviour[] parts)
    {
        // Copies of one template are alike; objects placed in one scene are not.
        string key = place == 0 ? source : $"{source}#{ObjectLayout.SchemaOf(parts)}";
        if (m_LayoutOf.TryGetValue(key, out var known)) return known;
        var layout = ObjectLayout.Of(source, parts);
        if (IsServer) layout = AddLayout(layout);
        else if (!m_LayoutOf.TryAdd(layout.Key, layout)) layout = m_LayoutOf[layout.Key]; // another player's, numbered already
        m_LayoutOf[key] = layout;
        return layout;
    }
}
