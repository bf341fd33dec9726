using System.Numerics;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Services.Props;

/// <summary>Lets a texture run over its surface. Waits for its first user.</summary>
public sealed class UVscroll : Component
{
    Renderer? m_Rend;

    public int MaterialId { get; set; }
    public float ScrollSpeedX { get; set; } = .5f;
    public float ScrollSpeedY { get; set; } = .5f;

    protected override void OnStart() => m_Rend = Get<Renderer>();

    protected override void OnUpdate()
    {
        if (m_Rend != null) m_Rend.Materials[MaterialId].SetTextureOffset("_MainTex", new Vector2(ScrollSpeedX, ScrollSpeedY) * (float)World.Clock.Time);
    }
}
