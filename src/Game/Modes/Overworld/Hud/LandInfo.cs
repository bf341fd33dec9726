using PawBrawl.Modes.Overworld.Lands;

namespace PawBrawl.Modes.Overworld.Hud;

/// <summary>Says what kind of land the player is over. Gone while nobody knows.</summary>
public sealed class LandInfo : TQBehaviour
{
    string? m_Shown;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (OverworldManager.Instance.Live()?.CurrentLocationLand.Live() is not { } land || LandLooks.KindOf(land) is not { } kind || kind == m_Shown) return;
        m_Shown = kind;
        LandLooks.Show(Object, kind);
    }
}
