using PawBrawl.Engine.Graphics;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Looks;

/// <summary>Shows whose a unit is: its team's colour on scarf, collar and weapon, and a ring under its feet as the player at this program sees it.</summary>
public sealed class TeamLook : Component
{
    UnitNetworker m_Unit = null!;
    Material? m_Skin, m_Own;
    SceneObject? m_Circle;

    protected override void OnStart()
    {
        if (World.Options.Headless) return;
        m_Unit = Get<UnitNetworker>()!;
        m_Unit.OnTeamChanged += Show;
        m_Unit.OnKilled += HideCircle;
        m_Unit.OnStatsChange += ShowCircle;
        VoduzNetworker.OnMainPlayerSpawn += ShowAnew;
        if (m_Unit.InNetworkPipeline) Show(m_Unit.Team);
    }

    protected override void OnDestroyed()
    {
        VoduzNetworker.OnMainPlayerSpawn -= ShowAnew;
        if ((object?)m_Unit == null) return;
        m_Unit.OnTeamChanged -= Show;
        m_Unit.OnKilled -= HideCircle;
        m_Unit.OnStatsChange -= ShowCircle;
    }

    void Show(EPawBrawlTeam team)
    {
        if (PawBrawlHelper.GetTeamSkin(team) is { } skin)
        {
            foreach (var renderer in Object.GetAll<MeshRenderer>(includeInactive: true)) renderer.SharedMaterials = [.. renderer.SharedMaterials.Where(m => m != m_Skin), skin];
            m_Skin = skin;
        }
        ShowAnew();
    }

    void ShowAnew()
    {
        if (m_Own == null && VoduzNetworker.IsMainPlayerSet && VoduzNetworker.MainPlayer == m_Unit && PawBrawlRessourcesHelper.LoadVoduzSkinMaterial("Own") is { } own)
        {
            m_Own = own;
            foreach (var renderer in Object.GetAll<MeshRenderer>(includeInactive: true)) renderer.SharedMaterials = [.. renderer.SharedMaterials, own];
        }
        HideCircle();
        ShowCircle();
    }

    void ShowCircle()
    {
        if (m_Circle != null || m_Unit.NoFloorIndicator || !VoduzNetworker.IsMainPlayerSet || !m_Unit.InNetworkPipeline || m_Unit.Life <= 0) return;
        var player = VoduzNetworker.MainPlayer;
        var circle = player == m_Unit ? EFloorCircle.PlayerUnitFloorCircle
            : m_Unit.VoduzMaster == player ? EFloorCircle.PlayerBuddyUnitFloorCircle
            : m_Unit.Team == player.Team ? EFloorCircle.AllyUnitFloorCircle : EFloorCircle.EnemyUnitFloorCircle;
        m_Circle = PawBrawlRessourcesHelper.LoadFloorIndicator(circle).Live()?.Copy(m_Unit.Geometrie);
    }

    void HideCircle()
    {
        if (m_Circle != null) m_Circle.Destroy();
        m_Circle = null;
    }
}
