using System.Numerics;
using PawBrawl.Data.Sheets.Exploration;

namespace PawBrawl.Match.Walking;

/// <summary>Where a creature is at home: a tree of places that it can walk to, grown by trial around its first place.</summary>
public sealed partial class NavigableTerritory : TQBehaviour
{
    const int c_FirstBranch = 10, c_Branches = 6, c_Branch = 5;

    List<TerritoryNode>? m_TerritoryNodes, m_ExtrimityNodes;
    NavConfRSD? m_NavConf;
    Random m_Random = null!;
    int m_RegenerateCount, m_RemoveCount;
    bool m_PanicGeneration;
    Vector3 m_Origin;

    /// <summary>The same seed and place give the same territory; 0 draws one.</summary>
    public int Seed { get; set; }

    public IReadOnlyList<TerritoryNode> Nodes => m_TerritoryNodes ?? [];

    public void GenerateTerritory(Vector3 origin, NavConfRSD navConf)
    {
        m_NavConf = navConf;
        if (Seed == 0) Seed = Lehmer.Range(1, 9999999);
        m_Random = new Random(Seed);
        m_Origin = new Vector3(Round(origin.X), Round(origin.Y), Round(origin.Z));
        m_TerritoryNodes = [];
        m_ExtrimityNodes = [];
        Expand(c_FirstBranch);
        for (int i = 0; i < c_Branches; i++) Expand(c_Branch);
    }

    /// <summary>Another one, by chance: the same would end at the same wall. Who stands where nothing can grow keeps what he had, and goes home.</summary>
    /// <param name="panic">Also takes places that the creature does not like.</param>
    public void Regenerate(Vector3 origin, bool panic)
    {
        var before = (m_TerritoryNodes, m_ExtrimityNodes);
        m_PanicGeneration = panic;
        m_RegenerateCount++;
        Seed = 0;
        GenerateTerritory(origin, m_NavConf!);
        if (Nodes.Count < 2 && before.m_TerritoryNodes != null) (m_TerritoryNodes, m_ExtrimityNodes) = before;
        RenameWithInfo();
        m_PanicGeneration = false;
    }

    /// <summary>None for an empty territory.</summary>
    public TerritoryNode? GetRandomNode(bool extrimity)
    {
        if ((extrimity ? m_ExtrimityNodes : m_TerritoryNodes) is not { } nodes)
        {
            TQLog.Error("Territory is not generated but you try to get a node, recall after Start function or call GenerateTerritory() manually", this);
            return null;
        }
        return nodes.Count > 0 ? nodes[m_Random.Next(nodes.Count)] : null;
    }

    public TerritoryNode? GetNearNode(Vector3 position) => m_TerritoryNodes?.MinBy(n => Vector3.DistanceSquared(n.Position, position));

    /// <summary>Between the places nearest to both positions; none in an empty territory.</summary>
    public TerritoryNode[]? GetPath(Vector3 from, Vector3 to) => GetNearNode(from) is { } start && GetNearNode(to) is { } end ? GetPath(start, end) : null;

    /// <summary>Up to the nearest common ancestor, then down.</summary>
    public TerritoryNode[] GetPath(TerritoryNode start, TerritoryNode end)
    {
        List<TerritoryNode> up = Chain(start), down = Chain(end);
        int shared = 0;
        while (shared < up.Count && shared < down.Count && up[^(shared + 1)] == down[^(shared + 1)]) shared++;
        return [.. up[..^Math.Max(0, shared - 1)], .. Enumerable.Reverse(down[..^shared])];

        static List<TerritoryNode> Chain(TerritoryNode node)
        {
            var chain = new List<TerritoryNode>();
            for (var n = node; n != null; n = n.Parent) chain.Add(n);
            return chain;
        }
    }

    /// <summary>Takes a place out, and all that was reached through it.</summary>
    public void RemoveNode(TerritoryNode node)
    {
        m_RemoveCount++;
        RenameWithInfo();
        Remove(node);
        while (m_TerritoryNodes!.Find(static n => n.Parent is { Removed: true }) is { } orphan) Remove(orphan);
    }

    void Remove(TerritoryNode node)
    {
        m_TerritoryNodes!.Remove(node);
        node.Removed = true;
        if (!node.Extrimity) return;
        SetExtrimity(node, false);
        if (node.Parent is { Removed: false } parent) SetExtrimity(parent, true);
    }

    void SetExtrimity(TerritoryNode node, bool extrimity)
    {
        if (node.Extrimity == extrimity) return;
        node.Extrimity = extrimity;
        if (extrimity) m_ExtrimityNodes!.Add(node);
        else m_ExtrimityNodes!.Remove(node);
    }

    /// <summary>From 0 to 1, in the order that the seed gives.</summary>
    float GetRand() => m_Random.NextSingle();

    void RenameWithInfo() => Object.Name = $"Territory_Patched_R{m_RegenerateCount}_D{m_RemoveCount}";

    static float Round(float value) => MathF.Round(value, 1, MidpointRounding.ToEven);
}
