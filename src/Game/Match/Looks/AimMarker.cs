using System.Numerics;
using PawBrawl.Match.Control;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Looks;

/// <summary>While the player aims, shows on the ground which way his weapon will go, and how.</summary>
public sealed class AimMarker : Component
{
    SceneObject? m_Indicator;
    VoduzNetworker m_Avatar = null!;
    Vector2 m_Direction;

    protected override void OnStart()
    {
        m_Avatar = Get<VoduzNetworker>()!;
        m_Indicator = PawBrawlRessourcesHelper.LoadIndicator("TargetingIndicator").Live()?.Copy();
        if (m_Indicator == null) return;
        m_Indicator.SetActive(false);
        PlayerControls.OnTargeting += Aim;
        PlayerControls.OnReleaseTarget += Release;
        m_Avatar.OnKilled += Release;
    }

    protected override void OnLateUpdate()
    {
        if (m_Indicator != null && m_Indicator.Active) m_Indicator.Place(m_Avatar.Geometrie.Position, Angles.Facing(m_Direction.ToVector3XZ()));
    }

    protected override void OnDestroyed()
    {
        PlayerControls.OnTargeting -= Aim;
        PlayerControls.OnReleaseTarget -= Release;
        if (m_Indicator != null) m_Indicator.Destroy();
    }

    /// <summary>One child for each weapon.</summary>
    void Aim(Vector2 direction)
    {
        m_Direction = direction;
        if (m_Indicator == null || m_Avatar.Killed || direction == Vector2.Zero || m_Indicator.Active) return;
        foreach (var weapon in m_Indicator.Children) weapon.SetActive(weapon.Name == m_Avatar.Weapon);
        m_Indicator.SetActive(true);
    }

    void Release() => m_Indicator.Live()?.SetActive(false);
}
