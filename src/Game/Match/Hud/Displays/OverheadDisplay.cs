using PawBrawl.App.Interactions;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Hud.Displays;

/// <summary>Takes a plate for a unit as soon as the player's own side is known, and lets numbers jump out of it when it is hurt or healed.</summary>
[AbilityOf<UnitNetworker>(EAbilityPlace.Screen)]
sealed class OverheadDisplay : TQObject
{
    /// <summary>The models have their anchor over the head already.</summary>
    const float c_Above = 0.3f;

    readonly UnitNetworker m_Unit;
    readonly bool m_HasPlate;
    DamageHealPopupDelay? m_Numbers;

    public OverheadDisplay(UnitNetworker unit)
    {
        (m_Unit, m_HasPlate) = (unit, !unit.NoStatsIndicator);
        unit.OnDamaged += ShowDamage;
        unit.OnHealReceived += ShowHeal;
        unit.OnLifeChanged += ShowRevival;
    }

    public PawBrawlStats? Stats { get; private set; }

    DamageHealPopupDelay Numbers => m_Numbers ??= new DamageHealPopupDelay(m_Unit);

    public override void Update()
    {
        base.Update();
        if (!VoduzNetworker.IsMainPlayerSet) return;
        var me = VoduzNetworker.MainPlayer;
        if (Stats == null && m_HasPlate && m_Unit.IsReady) CreateStatsBar(me);
        if (Stats == null) return;
        bool isGone = m_Unit.UnitHider.IsHiddenFrom(me.Team);
        if (Stats.Object.Active == isGone) Stats.Object.SetActive(!isGone);
        Stats.RefreshStatus(m_Unit.IsInvisible && !isGone);
        Stats.ActivateTargetOutline(m_Unit.Life > 0 && m_Unit.Life <= m_Unit.LifeMax * PBGameplayRSD.Instance.VoduzLowHealth);
    }

    public override void Shutdown()
    {
        base.Shutdown();
        m_Unit.OnDamaged -= ShowDamage;
        m_Unit.OnHealReceived -= ShowHeal;
        m_Unit.OnLifeChanged -= ShowRevival;
        Stats.Live()?.ReleaseWithFadeOut();
        Stats = null;
    }

    void CreateStatsBar(VoduzNetworker me)
    {
        var kind = KindOf(me);
        if (WorldToScreenUIManager.Take(kind) is not { } element || element.Get<PawBrawlStats>() is not { } stats) return;
        Stats = stats;
        element.Show(m_Unit.Anchors.Live()?.GetAnchor(ECharacterAnchor.Infos) is { } anchor ? anchor : m_Unit.Geometrie, new(0, c_Above, 0));
        stats.SetMainStats(m_Unit, kind);
        stats.FadeIn(null);
    }

    EWorldToScreenType KindOf(VoduzNetworker me)
    {
        bool isMine = m_Unit.VoduzMaster == me, isAlly = m_Unit.Team == me.Team;
        return m_Unit.PBType switch
        {
            EPBType.Avatar when isMine => EWorldToScreenType.PlayerStats,
            EPBType.Buddy => isMine ? EWorldToScreenType.BuddyStats : isAlly ? EWorldToScreenType.BuddyAllyStats : EWorldToScreenType.BuddyEnemyStats,
            _ => isAlly ? EWorldToScreenType.VoduzAllyStats : EWorldToScreenType.VoduzEnemyStats,
        };
    }

    void ShowDamage(int damage, UnitNetworker? attacker, EDamageSource source)
    {
        if (damage <= 0) return;
        Stats.Live()?.LifeSliderWhiteFlash();
        Numbers.PlayerTookDamaged(damage);
    }

    void ShowHeal(int heal) => Numbers.PlayerTookHeal(heal);

    void ShowRevival(float was, float now)
    {
        if (was <= 0 && now > 0) Stats.Live()?.FadeIn(null);
    }
}
