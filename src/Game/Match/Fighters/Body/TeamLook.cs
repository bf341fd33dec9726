using PawBrawl.Engine.Graphics;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Tools;

namespace PawBrawl.Match.Fighters.Body;

/// <summary>Shows whose a unit is: its team's colour on scarf, collar and weapon, and a ring under its feet as the player at this program sees it.</summary>
public sealed class TeamLook : Component
{
    /// <summary>Pure colours burn in the sun.</summary>
    const float c_Softened = 0.22f;

    UnitNetworker m_Unit = null!;
    Material? m_Material;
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
        if (m_Material == null)
        {
            m_Material = new Material { Name = "Team" };
            foreach (var renderer in Object.GetAll<MeshRenderer>(includeInactive: true)) renderer.SharedMaterials = [.. renderer.SharedMaterials, m_Material];
        }
        var color = PawBrawlHelper.GetTeamColor(team);
        m_Material.SetColor("_TeamColor", new Color(Soft(color.R), Soft(color.G), Soft(color.B), 1));
        ShowAnew();
    }

    void ShowAnew()
    {
        HideCircle();
        ShowCircle();
    }

    void ShowCircle()
    {
        if (m_Circle != null || m_Unit.NoFloorIndicator || !VoduzNetworker.IsMainPlayerSet || !m_Unit.InNetworkPipeline || m_Unit.Life <= 0) return;
        var player = VoduzNetworker.MainPlayer;
        string circle = player == m_Unit ? "PlayerUnitFloorCircle" : m_Unit.VoduzMaster == player ? "PlayerBuddyUnitFloorCircle" : m_Unit.Team == player.Team ? "AllyUnitFloorCircle" : "EnemyUnitFloorCircle";
        m_Circle = PawBrawlRessourcesHelper.LoadFloorIndicator(circle).Live()?.Copy(Object.GetBelow<BodyMotion>() is { } body ? body.Object : Object);
    }

    void HideCircle()
    {
        if (m_Circle != null) m_Circle.Destroy();
        m_Circle = null;
    }

    static float Soft(float part) => part + (1 - part) * c_Softened;
}
