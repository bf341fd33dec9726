using System.Numerics;
using PawBrawl.App.Interactions;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Hud.Displays;

/// <summary>Makes one number of all hits that a unit takes within a moment, and one of all healing.</summary>
public sealed class DamageHealPopupDelay
{
    const float c_TimeBetweenPopup = 0.1f;

    readonly UnitNetworker m_Unit;
    readonly CharacterAnchors? m_Anchors;
    readonly Sum m_Damage, m_Heal;
    Vector3 m_LastPosition;

    public DamageHealPopupDelay(UnitNetworker unit)
    {
        (m_Unit, m_Anchors) = (unit, unit.Anchors);
        m_Damage = new(this, EWorldToScreenType.SmallDamagePopupText, static s => (s.MediumDamageThreshold, s.BigDamageThreshold));
        m_Heal = new(this, EWorldToScreenType.SmallHealPopupText, static s => (s.MediumHealThreshold, s.BigHealThreshold));
        RefreshPosition();
    }

    public void PlayerTookDamaged(int damageTaken) => m_Damage.Add(damageTaken);
    public void PlayerTookHeal(int healTaken) => m_Heal.Add(healTaken);

    void RefreshPosition()
    {
        if (m_Anchors != null) m_LastPosition = m_Anchors.Object.Position;
    }

    /// <param name="small">The kind of a small number; the two larger ones follow it.</param>
    sealed class Sum(DamageHealPopupDelay owner, EWorldToScreenType small, Func<SettingsRSD, (int Medium, int Big)> thresholds)
    {
        int m_ValueToShow;
        bool m_IsPending;

        public void Add(int value)
        {
            m_ValueToShow += value;
            owner.RefreshPosition();
            if (m_IsPending) return;
            m_IsPending = true;
            CoroutineManager.Delay(c_TimeBetweenPopup, Show);
        }

        /// <summary>What cannot be shown is forgotten: the next hit begins anew. Who is healed in a bush is not given away; who is hurt there is seen by now.</summary>
        void Show()
        {
            int value = m_ValueToShow;
            (m_ValueToShow, m_IsPending) = (0, false);
            if (owner.m_Unit.UnitHider.IsFullyHidden) return;
            if (SettingsRSD.Instance is not { } settings || PopupTextManager.Instance.Live() is not { } manager) return;
            var (medium, big) = thresholds(settings);
            var type = small + (value < medium ? 0 : value >= big ? 2 : 1);
            if (owner.m_Anchors.Live()?.GetAnchor(ECharacterAnchor.Infos) is { } anchor) manager.CreatePopupText(type, value, anchor);
            else manager.CreatePopupText(type, value, owner.m_LastPosition);
        }
    }
}
