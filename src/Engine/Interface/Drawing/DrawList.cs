using System.Runtime.InteropServices;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Engine.Interface.Drawing;

public enum EDrawStep
{
    Quads,
    /// <summary>What follows is painted aside, to be put on the picture as one.</summary>
    BeginFade,
    EndFade,
}

/// <param name="Texture">The picture that picture quads show; none for all others.</param>
public readonly record struct DrawStep(EDrawStep Kind, int First, int Count, Texture? Texture, float Opacity);

/// <summary>What a canvas looks like: quads in painting order, cut into as few steps as pictures allow.</summary>
public sealed class DrawList
{
    readonly List<Quad> m_Quads = [];
    readonly List<DrawStep> m_Steps = [];
    int m_First;
    Texture? m_Texture;
    bool m_IsFading;

    public ReadOnlySpan<Quad> Quads => CollectionsMarshal.AsSpan(m_Quads);
    public IReadOnlyList<DrawStep> Steps => m_Steps;

    /// <summary>Grows with every new content.</summary>
    public int Version { get; private set; }

    /// <summary>Whether something on it covers the whole canvas and lets nothing through.</summary>
    public bool CoversAll { get; private set; }

    internal void Begin()
    {
        CoversAll = false;
        m_Quads.Clear();
        m_Steps.Clear();
        m_First = 0;
        m_Texture = null;
        Version++;
    }

    internal void Add(in Quad quad) => m_Quads.Add(quad);

    /// <summary>Space for a picture quad; quads without a picture go into any step.</summary>
    internal void Add(in Quad quad, Texture texture)
    {
        if (m_Texture != null && m_Texture != texture) Close();
        m_Texture = texture;
        m_Quads.Add(quad);
    }

    /// <summary>The last quad covers the whole canvas; what is painted aside will be put on it see-through.</summary>
    internal void Cover() => CoversAll |= !m_IsFading;

    internal void BeginFade(float opacity)
    {
        Close();
        m_Steps.Add(new DrawStep(EDrawStep.BeginFade, 0, 0, null, opacity));
        m_IsFading = true;
    }

    internal void EndFade(float opacity)
    {
        Close();
        m_Steps.Add(new DrawStep(EDrawStep.EndFade, 0, 0, null, opacity));
        m_IsFading = false;
    }

    internal void Close()
    {
        if (m_Quads.Count > m_First) m_Steps.Add(new DrawStep(EDrawStep.Quads, m_First, m_Quads.Count - m_First, m_Texture, 1));
        m_First = m_Quads.Count;
        m_Texture = null;
    }
}
