namespace PawBrawl.Engine;

/// <summary>Names of the 32 layers, and which of them touch each other.</summary>
public sealed class LayerTable
{
    readonly string[] m_Names = new string[32];
    readonly uint[] m_Touching = Enumerable.Repeat(uint.MaxValue, 32).ToArray();

    public LayerTable() => m_Names[0] = "Default";

    /// <summary>Raised after any change of who touches whom.</summary>
    public event Action? Changed;

    public void Name(int layer, string name) => m_Names[layer] = name;

    /// <summary>-1 for an unknown name.</summary>
    public int Find(string name) => Array.IndexOf(m_Names, name);

    /// <summary>One bit per layer; unknown names add nothing.</summary>
    public uint Mask(params ReadOnlySpan<string> names)
    {
        uint mask = 0;
        foreach (string name in names)
            if (Find(name) is >= 0 and var layer) mask |= 1u << layer;
        return mask;
    }

    public bool Touch(int a, int b) => (m_Touching[a] & 1u << b) != 0;

    /// <summary>The layers that this one touches, one bit each.</summary>
    public uint TouchedBy(int layer) => m_Touching[layer];

    public void SetTouch(int a, int b, bool touch)
    {
        if (Touch(a, b) == touch) return;
        m_Touching[a] ^= 1u << b;
        if (a != b) m_Touching[b] ^= 1u << a;
        Changed?.Invoke();
    }
}
