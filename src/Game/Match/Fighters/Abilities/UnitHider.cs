using System.Numerics;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Engine.Graphics;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Fighters.Abilities;

/// <summary>
/// Keeps a unit out of sight, in a bush or by a skill: enemies neither see it nor take it as a target until they come near or
/// it fights. Its own team sees it faintly, with leaves around its feet. The host decides, every peer shows it.
/// </summary>
public sealed class UnitHider(UnitNetworker unit) : TQObject
{
    const float c_HiddenAlpha = 0.4f, c_AlphaInLeaves = 0.8f, c_BlinkTimeInterval = 0.08f;

    readonly List<(double Until, int NearbyDistance)> m_Hidings = [];
    readonly List<Renderer> m_SwitchedOff = [];
    Material? m_Veil;
    SceneObject? m_Sign;
    double m_ImmuneUntil, m_RevealedUntil, m_BlinksUntil;
    int m_Places, m_RenderersSeen;

    /// <summary>On the host: it went into the first of its hiding places, and out of the last.</summary>
    public event Action? OnEnterHideEnvironment, OnExitHideEnvironment;

    static double Now => World.Clock.SinceSceneLoad;

    /// <summary>The player at this program sees nothing of it.</summary>
    public bool IsFullyHidden { get; private set; }

    /// <summary>Nobody of another team sees it.</summary>
    public bool IsHiddenFromOthers => unit.IsInvisible && IsAloneThere(unit.Team, besidesThem: true);

    /// <summary>False when somebody of that team stands in all the same hiding places.</summary>
    public bool IsHiddenFrom(EPawBrawlTeam team) => unit.IsInvisible && unit.Team != team && IsAloneThere(team, besidesThem: false);

    /// <param name="nearbyDistance">An enemy nearer than this ends it.</param>
    public void StartHide(float seconds, int nearbyDistance)
    {
        if (unit.Life <= 0) return;
        AddHider(seconds, nearbyDistance);
        m_ImmuneUntil = Now + PBGameplayRSD.Instance.InvisibilitySpellImmunityDuration;
        m_RevealedUntil = 0;
    }

    /// <summary>The same, but its last deeds still reveal it.</summary>
    public void AddHider(float seconds, int nearbyDistance) => m_Hidings.Add((Now + seconds, nearbyDistance));

    /// <summary>It fights, and is seen for a moment; not by what it did just before it vanished.</summary>
    public void FireRevealAction()
    {
        if (Now >= m_ImmuneUntil) m_RevealedUntil = Now + PBGameplayRSD.Instance.RevealDuration;
    }

    /// <summary>Lets everybody see that nothing can hurt it yet.</summary>
    public void Blink(float seconds) => m_BlinksUntil = Now + seconds;

    internal void EnterHidingPlace(int place)
    {
        bool isFirst = m_Places == 0;
        m_Places |= place;
        if (!isFirst) return;
        m_RevealedUntil = 0;
        OnEnterHideEnvironment?.Invoke();
    }

    internal void LeaveHidingPlace(int place)
    {
        if ((m_Places & place) == 0) return;
        m_Places &= ~place;
        if (m_Places == 0) OnExitHideEnvironment?.Invoke();
    }

    public override void Update()
    {
        base.Update();
        if (unit.HasStateAuthority) Decide();
        if (!World.Options.Headless) Show();
    }

    /// <summary>Whether nobody of a team, or nobody else, is in all its hiding places.</summary>
    bool IsAloneThere(EPawBrawlTeam team, bool besidesThem)
    {
        int watched = 0;
        for (int i = 0; i < UnitNetworker.Units.Count; i++)
            if (UnitNetworker.Units[i] is var other && other.Team == team != besidesThem) watched |= other.InvisibilityID;
        return (unit.InvisibilityID & ~(watched & UnitNetworker.c_AllHidingPlaces)) != 0;
    }

    void Decide()
    {
        if (m_Hidings.Count > 0) RefreshNearbyHider();
        unit.InvisibilityID = unit.Life <= 0 ? 0 : m_Places | (m_Hidings.Count > 0 ? UnitNetworker.c_HiddenBySkill : 0);
        unit.Revealed = Now < m_RevealedUntil;
        unit.IsBlinking = Now < m_BlinksUntil;
    }

    /// <summary>As the player at this program sees it.</summary>
    void Show()
    {
        bool isHidden = unit.IsInvisible && VoduzNetworker.IsMainPlayerSet && VoduzNetworker.MainPlayer.PlayerVisibility.IsHidden(unit);
        bool isOwn = isHidden && unit.Team == VoduzNetworker.MainPlayer.Team;
        IsFullyHidden = isHidden && !isOwn;
        if (IsFullyHidden) SwitchOff();
        else if (m_SwitchedOff.Count > 0) SwitchOn();
        ShowSign(isOwn);
        float alpha = isOwn ? (unit.InvisibilityID & UnitNetworker.c_HiddenBySkill) != 0 ? c_HiddenAlpha : c_AlphaInLeaves : 1;
        if (unit.IsBlinking && (int)(Now / c_BlinkTimeInterval) % 2 == 0) alpha = c_HiddenAlpha;
        if (m_Veil == null)
        {
            if (alpha == 1) return;
            m_Veil = AddVeil();
        }
        m_Veil.SetFloat("_Alpha", alpha);
    }

    void RefreshNearbyHider()
    {
        float nearest = unit.Life > 0 ? DistanceOfNearestEnemy() : 0;
        m_Hidings.RemoveAll(hiding => unit.Life <= 0 || Now >= hiding.Until || hiding.NearbyDistance > nearest);
    }

    float DistanceOfNearestEnemy()
    {
        float nearest = float.PositiveInfinity;
        foreach (var other in UnitNetworker.Units)
            if (other.Team != unit.Team && !other.Killed) nearest = Math.Min(nearest, Vector2.Distance(other.Object.Position.XZ(), unit.Object.Position.XZ()));
        return nearest;
    }

    /// <summary>Looks again whenever something new is drawn: effects and weapons may come to it while it is hidden.</summary>
    void SwitchOff()
    {
        if (m_RenderersSeen == Visuals.Current.RenderersVersion) return;
        foreach (var renderer in unit.Object.GetAll<Renderer>(includeInactive: true))
        {
            if (!renderer.Enabled) continue;
            renderer.Enabled = false;
            m_SwitchedOff.Add(renderer);
        }
        m_RenderersSeen = Visuals.Current.RenderersVersion;
    }

    void SwitchOn()
    {
        foreach (var renderer in m_SwitchedOff)
            if (renderer != null) renderer.Enabled = true;
        m_SwitchedOff.Clear();
        m_RenderersSeen = 0;
    }

    void ShowSign(bool shows)
    {
        if (shows == (m_Sign != null)) return;
        if (shows) m_Sign = PawBrawlRessourcesHelper.LoadIndicator("HiddenInBush").Live()?.Copy(unit.Geometrie, keepName: true);
        else m_Sign!.Destroy();
    }

    Material AddVeil()
    {
        var veil = new Material { Name = "Veil" };
        foreach (var renderer in unit.Object.GetAll<MeshRenderer>(includeInactive: true)) renderer.SharedMaterials = [.. renderer.SharedMaterials, veil];
        return veil;
    }
}
