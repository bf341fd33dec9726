using System.Numerics;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Engine.Graphics;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Fighters.Abilities;

/// <summary>
/// Keeps a unit out of sight for a while: enemies neither see it nor take it as a target until they come near or it fights.
/// Its own team sees it faintly. The host decides, every peer shows it.
/// </summary>
public sealed class UnitHider(UnitNetworker unit) : TQObject
{
    const float c_HiddenAlpha = 0.4f;

    readonly List<(double Until, int NearbyDistance)> m_Hidings = [];
    readonly List<Renderer> m_SwitchedOff = [];
    Material? m_Veil;
    double m_ImmuneUntil, m_RevealedUntil;

    static double Now => World.Clock.SinceSceneLoad;

    public bool IsHiddenFrom(EPawBrawlTeam team) => unit.IsInvisible && unit.Team != team;

    /// <param name="nearbyDistance">An enemy nearer than this ends it.</param>
    public void StartHide(float seconds, int nearbyDistance)
    {
        if (unit.Life <= 0) return;
        m_Hidings.Add((Now + seconds, nearbyDistance));
        m_ImmuneUntil = Now + PBGameplayRSD.Instance.InvisibilitySpellImmunityDuration;
        m_RevealedUntil = 0;
    }

    /// <summary>It fights, and is seen for a moment; not by what it did just before it vanished.</summary>
    public void FireRevealAction()
    {
        if (Now >= m_ImmuneUntil) m_RevealedUntil = Now + PBGameplayRSD.Instance.RevealDuration;
    }

    public override void Update()
    {
        base.Update();
        if (unit.HasStateAuthority) Decide();
        if (!World.Options.Headless) Show();
    }

    void Decide()
    {
        if (m_Hidings.Count > 0) EndHidings();
        unit.IsInvisible = m_Hidings.Count > 0 && Now >= m_RevealedUntil;
    }

    /// <summary>As the player at this program sees it. Effects and weapons may come to it while it is hidden.</summary>
    void Show()
    {
        bool isGone = VoduzNetworker.IsMainPlayerSet && IsHiddenFrom(VoduzNetworker.MainPlayer.Team);
        if (isGone) SwitchOff();
        else if (m_SwitchedOff.Count > 0) SwitchOn();
        if (m_Veil == null)
        {
            if (!unit.IsInvisible || isGone) return;
            m_Veil = AddVeil();
        }
        m_Veil.SetFloat("_Alpha", unit.IsInvisible ? c_HiddenAlpha : 1);
    }

    void EndHidings()
    {
        float nearest = unit.Life > 0 ? DistanceOfNearestEnemy() : 0;
        m_Hidings.RemoveAll(hiding => unit.Life <= 0 || Now >= hiding.Until || hiding.NearbyDistance > nearest);
    }

    float DistanceOfNearestEnemy()
    {
        float nearest = float.PositiveInfinity;
        foreach (var other in UnitNetworker.Units)
            if (other.Team != unit.Team) nearest = Math.Min(nearest, Vector2.Distance(other.Object.Position.XZ(), unit.Object.Position.XZ()));
        return nearest;
    }

    void SwitchOff()
    {
        foreach (var renderer in unit.Object.GetAll<Renderer>(includeInactive: true))
        {
            if (!renderer.Enabled) continue;
            renderer.Enabled = false;
            m_SwitchedOff.Add(renderer);
        }
    }

    void SwitchOn()
    {
        foreach (var renderer in m_SwitchedOff)
            if (renderer != null) renderer.Enabled = true;
        m_SwitchedOff.Clear();
    }

    Material AddVeil()
    {
        var veil = new Material { Name = "Veil" };
        foreach (var renderer in unit.Object.GetAll<MeshRenderer>(includeInactive: true)) renderer.SharedMaterials = [.. renderer.SharedMaterials, veil];
        return veil;
    }
}
