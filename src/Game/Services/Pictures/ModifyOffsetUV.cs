using System.Numerics;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Services.Pictures;

/// <summary>Moves a picture over its surface, straight or in waves.</summary>
public sealed class ModifyOffsetUV : TQBehaviour
{
    public enum EStyle { Linear, HorizontalSnake, VerticalSnake }

    /// <summary>x: speed along the main axis. y: speed upwards, or how far a horizontal snake swings. z: how many waves.</summary>
    [Setting] Vector3 m_OffsetModifier;

    [Setting] EStyle m_Style;
    [Setting] string m_TextureName = "_MainTex";
    [Setting] bool m_IsPaused;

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
        if (m_IsPaused) return;
        switch (m_Style)
        {
            case EStyle.Linear: UpdateLinear(); break;
            case EStyle.HorizontalSnake: UpdateHorizontalSnake(); break;
            case EStyle.VerticalSnake: UpdateVerticalSnake(); break;
            default: TQLog.Error("A style is not ready to be updated: " + m_Style); break;
        }
        if (m_Material != null) m_Material.SetTextureOffset(m_TextureName, m_CurrentOffset);
    }

    public void UpdateLinear() => m_CurrentOffset += new Vector2(m_OffsetModifier.X, m_OffsetModifier.Y) * World.Clock.Delta;

    public void UpdateHorizontalSnake()
    {
        m_CurrentOffset.X += m_OffsetModifier.X * World.Clock.Delta;
        m_CurrentOffset.Y = m_OffsetModifier.Y * MathF.Cos(m_CurrentOffset.X * m_OffsetModifier.Z);
    }

    /// <summary>As far to the sides as it is fast.</summary>
    public void UpdateVerticalSnake()
    {
        m_CurrentOffset.Y += m_OffsetModifier.X * World.Clock.Delta;
        m_CurrentOffset.X = m_OffsetModifier.X * MathF.Sin(m_CurrentOffset.Y * m_OffsetModifier.Z);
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
