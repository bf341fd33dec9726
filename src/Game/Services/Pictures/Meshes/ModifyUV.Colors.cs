/*
 * Keeps a colour buffer beside the mesh and lets its first four entries be read and written as
 * corners. CreateColorBuffer needs m_Mesh and has to come before the corners are set; ApplyColors
 * then hands the buffer to the mesh.
 */
namespace PawBrawl.Services.Pictures;

/// <summary>Colours of the corners, for meshes whose first four vertices are a quad's.</summary>
public sealed partial class ModifyUV
{
    /// <summary>
    /// The values are indices into Colors, so their order must stay that of the vertices.
    /// </summary>
    public enum ECorner { BottomLeft, BottomRight, TopLeft, TopRight, Count }

    /// <summary>One for each vertex; none before <see cref="CreateColorBuffer"/>.</summary>
    [NotSetting] public Color[]? Colors { get; set; }

    [NotSetting] public Color BottomLeft { get => GetColor(ECorner.BottomLeft); set => SetColor(ECorner.BottomLeft, value); }
    [NotSetting] public Color BottomRight { get => GetColor(ECorner.BottomRight); set => SetColor(ECorner.BottomRight, value); }
    [NotSetting] public Color TopLeft { get => GetColor(ECorner.TopLeft); set => SetColor(ECorner.TopLeft, value); }
    [NotSetting] public Color TopRight { get => GetColor(ECorner.TopRight); set => SetColor(ECorner.TopRight, value); }

    /// <summary>White at first.</summary>
    public void CreateColorBuffer()
    {
        // A buffer of the right length keeps its colours; one of another length is replaced by
        // white.
        if (m_Mesh == null || Colors?.Length == m_Mesh.Uv.Length) return;
        Colors = new Color[m_Mesh.Uv.Length];
        Array.Fill(Colors, Color.White);
    }

    /// <summary>Shows them.</summary>
    public void ApplyColors()
    {
        if (m_Mesh != null) m_Mesh.Colors = Colors ?? [];
    }

    public void SetColor(ECorner corner, Color32 color)
    {
        // Without a buffer the comparison with null is false, and the colour is dropped silently.
        if ((int)corner < Colors?.Length) Colors[(int)corner] = color;
    }

    public Color GetColor(ECorner corner) => (int)corner < Colors?.Length ? Colors[(int)corner] : Color.White;
}
