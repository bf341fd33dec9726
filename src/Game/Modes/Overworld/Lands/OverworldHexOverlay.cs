using PawBrawl.Engine.Graphics.Effects;

namespace PawBrawl.Modes.Overworld.Lands;

/// <summary>A hexagon that pulses on the player's land. After each pulse it goes where he is then.</summary>
public sealed class OverworldHexOverlay : Component
{
    float m_CurrentTimer;

    /// <summary>Seconds of a pulse, which is also how long the hexagon's own runs.</summary>
    float Pulse => Get<Sigil>()?.Duration ?? 0;

    protected override void OnEnabled() => UpdateInternalDecal();

    protected override void OnUpdate()
    {
        m_CurrentTimer += World.Clock.Delta;
        if (m_CurrentTimer >= Pulse) UpdateInternalDecal();
    }

    void UpdateInternalDecal()
    {
        m_CurrentTimer = 0;
        if (OverworldManager.Instance.Live()?.CurrentLocationLand is { } land) Object.Position = land.Object.Position;
    }
}
