using PawBrawl.Match.Arena;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Hud.Markers;

/// <summary>Points to a deposit, as long as that stands.</summary>
public sealed class CrystalMarker : TargetMarker
{
    CrystalBaseNetworker? m_Crystal;

    public void SetCrystal(CrystalBaseNetworker crystal)
    {
        m_Crystal = crystal;
        SetupTargetMarker(crystal, VoduzNetworker.MainPlayer);
    }

    protected override void OnStart()
    {
        base.OnStart();
        CrystalBaseNetworker.OnCrystalDespawn += OnCrystalDespawned;
        if (m_Crystal == null || m_Crystal.IsCrystalDespawned) SelfDestruct();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        CrystalBaseNetworker.OnCrystalDespawn -= OnCrystalDespawned;
    }

    void OnCrystalDespawned(CrystalBaseNetworker crystal)
    {
        if (crystal == m_Crystal) SelfDestruct();
    }
}
