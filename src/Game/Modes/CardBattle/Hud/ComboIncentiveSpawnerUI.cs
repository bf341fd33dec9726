/*
 * Turns the chain events of one team into short-lived callouts. TeamData holds the subscriptions,
 * and each event makes a fresh copy of a hidden template, so several callouts can be seen at once.
 * The copies remove themselves; nothing here keeps track of them.
 */
using PawBrawl.Modes.CardBattle.Teams;

namespace PawBrawl.Modes.CardBattle.Hud;

/// <summary>Calls out each step of the team's chain.</summary>
public sealed class ComboIncentiveSpawnerUI : TQBehaviour
{
    SceneObject? m_IncentiveTemplate;
    TeamBattleData? m_TeamData;

    [NotSetting]
    public TeamBattleData? TeamData
    {
        get => m_TeamData;
        set
        {
            if (m_TeamData != null)
            {
                m_TeamData.OnComboChanged -= OnChanged;
                m_TeamData.OnComboBroken -= OnBroken;
            }
            m_TeamData = value;
            if (value == null) return;
            value.OnComboChanged += OnChanged;
            value.OnComboBroken += OnBroken;
        }
    }

    public ComboIncentiveUI? CreateIncentive(int combo)
    {
        if (m_IncentiveTemplate == null) return null;
        var copy = m_IncentiveTemplate.Copy(m_IncentiveTemplate.Parent);
        // The template is kept switched off, so its copy has to be switched on. Combo comes last,
        // since its setter writes only to texts that the copy has already found.
        copy.SetActive(true);
        if (copy.Get<ComboIncentiveUI>() is not { } incentive) return null;
        incentive.Combo = combo;
        return incentive;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindGameObject(out m_IncentiveTemplate, "ComboIncentiveTemplate", setActive: false);
    }

    protected override void OnDestroyed()
    {
        TeamData = null;
        base.OnDestroyed();
    }

    void OnChanged(TeamBattleData team, int combo)
    {
        // A count of 0 is no step of the chain. The end is called out by OnBroken, which passes 0
        // on purpose to get the text for a broken chain.
        if (combo != 0) CreateIncentive(combo);
    }

    void OnBroken(TeamBattleData team) => CreateIncentive(0);
}
