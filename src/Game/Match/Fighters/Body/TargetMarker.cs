using PawBrawl.Match.Networked;
using PawBrawl.Match.Tools;

namespace PawBrawl.Match.Fighters.Body;

/// <summary>Marks whom the player's next blow will go to.</summary>
public sealed class TargetMarker : Component
{
    SceneObject? m_Indicator;
    VoduzNetworker m_Avatar = null!;

    protected override void OnStart()
    {
        m_Avatar = Get<VoduzNetworker>()!;
        m_Indicator = PawBrawlRessourcesHelper.LoadIndicator("TargetIndicator").Live()?.Copy();
    }

    protected override void OnLateUpdate()
    {
        if (m_Indicator == null) return;
        var target = m_Avatar.AutoAttackTarget;
        bool shows = target != null && target.InNetworkPipeline && !m_Avatar.Killed;
        if (m_Indicator.Active != shows) m_Indicator.SetActive(shows);
        if (shows) m_Indicator.Position = target!.Object.Position;
    }

    protected override void OnDestroyed()
    {
        if (m_Indicator != null) m_Indicator.Destroy();
    }
}
