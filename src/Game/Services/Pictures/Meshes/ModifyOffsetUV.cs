using System.Numerics;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Services.Pictures;

/// <summary>
/// Moves a picture over its surface, straight or in waves. What comes after its edge is up to <see cref="Texture.Wrap"/>. Waits
/// for its first user.
/// </summary>
public sealed class ModifyOffsetUV : TQBehaviour
{
    public enum EStyle { Linear, HorizontalSnake, VerticalSnake }

    /// <summary>x: speed along the main axis. y: speed upwards, or how far a horizontal snake swings. z: how many waves.</summary>
    public Vector3 OffsetModifier { get; set; }

    public EStyle Style { get; set; }
    public string TextureName { get; set; } = "_MainTex";
    public bool IsPaused { get; set; }

    Vector2 m_CurrentOffset;
    Material? m_Material;

    protected override void OnStart()
    {
        base.OnStart();
        ResetScript();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (IsPaused) return;
        switch (Style)
        {
            case EStyle.Linear: UpdateLinear(); break;
            case EStyle.HorizontalSnake: UpdateHorizontalSnake(); break;
            case EStyle.VerticalSnake: UpdateVerticalSnake(); break;
            default: TQLog.Error("A style is not ready to be updated: " + Style); break;
        }
        if (m_Material != null) m_Material.SetTextureOffset(TextureName, m_CurrentOffset);
    }

    public void UpdateLinear() => m_CurrentOffset += new Vector2(OffsetModifier.X, OffsetModifier.Y) * World.Clock.Delta;

    public void UpdateHorizontalSnake()
    {
        m_CurrentOffset.X += OffsetModifier.X * World.Clock.Delta;
        m_CurrentOffset.Y = OffsetModifier.Y * MathF.Cos(m_CurrentOffset.X * OffsetModifier.Z);
    }

    /// <summary>As far to the sides as it is fast.</summary>
    public void UpdateVerticalSnake()
    {
        m_CurrentOffset.Y += OffsetModifier.X * World.Clock.Delta;
        m_CurrentOffset.X = OffsetModifier.X * MathF.Sin(m_CurrentOffset.Y * OffsetModifier.Z);
    }

    /// <summary>Goes on from where the material is now.</summary>
    public void ResetScript()
    {
        var renderer = Get<Renderer>();
        if (!renderer.IsValid(Name + ".renderer")) return;
        m_Material = renderer.Material;
        var area = m_Material.GetTextureArea("_MainTex");
        m_CurrentOffset = new(area.Z, area.W);
    }
}
