using System.Numerics;

namespace PawBrawl.Engine.Graphics;

/// <summary>A part of a scene object that can be seen. Switching it off hides it; the object goes on.</summary>
public abstract class Renderer : Component
{
    Material[] m_Materials = [];
    bool m_Own;
    Look m_Look = Look.Plain;
    int m_Seen = -1;

    /// <summary>The materials as they are, for all who share them.</summary>
    public Material[] SharedMaterials
    {
        get => m_Materials;
        set => (m_Materials, m_Own, m_Seen) = (value, false, -1);
    }

    /// <summary>This renderer's own materials: asking for them makes copies once.</summary>
    [NotSetting]
    public Material[] Materials
    {
        get
        {
            if (m_Own) return m_Materials;
            m_Materials = m_Materials.Length == 0 ? [new Material { Name = "Default" }.Copy()] : Array.ConvertAll(m_Materials, m => m.Copy());
            (m_Own, m_Seen) = (true, -1);
            return m_Materials;
        }
        set => (m_Materials, m_Own, m_Seen) = (value, true, -1);
    }

    /// <summary>The first of <see cref="Materials"/>.</summary>
    public Material Material => Materials[0];

    /// <summary>Values of this renderer alone, over those of its materials. It goes on sharing them.</summary>
    [NotSetting]
    public Material? Overrides { get; set => (field, m_Seen) = (value, -1); }

    /// <summary>What the materials come to right now.</summary>
    public ref readonly Look Look
    {
        get
        {
            int versions = Overrides != null ? Overrides.Version : 0;
            foreach (var material in m_Materials) versions += material.Version + 1;
            if (versions != m_Seen) (m_Look, m_Seen) = (Look.Of(Overrides == null ? m_Materials : [.. m_Materials, Overrides]), versions);
            return ref m_Look;
        }
    }

    /// <summary>A ball around everything it may draw, in the world.</summary>
    public abstract (Vector3 Centre, float Radius) Bounds { get; }

    protected override void OnEnabled()
    {
        Visuals.Current.Renderers.Add(this);
        Visuals.Current.RenderersVersion++;
    }

    protected override void OnDisabled() => Visuals.Current.Renderers.Remove(this);
}
