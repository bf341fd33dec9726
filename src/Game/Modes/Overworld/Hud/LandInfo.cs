using PawBrawl.Modes.Overworld.Lands;
using Tarvo.Data.StarHollow;

namespace PawBrawl.Modes.Overworld.Hud;

/// <summary>Says what kind of land the player is over. Gone while nobody knows.</summary>
public sealed class LandInfo : TQBehaviour
{
    ELandBiome? m_Shown;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (OverworldManager.Instance.Live()?.CurrentLocationLand.Live()?.Biome is not { } biome || biome == m_Shown) return;
        m_Shown = biome;
        LandLooks.Show(Object, biome);
    }
}
