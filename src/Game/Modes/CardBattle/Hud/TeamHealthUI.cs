/*
 * Counts down a row of hearts for the team chosen in the settings, and hides it outside PVP.
 * OnCreate subscribes to the creation of the battle data, which in turn leads to the team and its
 * damage event; the data therefore has to be created after this object.
 */
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.CardBattle.Flow;
using PawBrawl.Modes.CardBattle.Teams;

namespace PawBrawl.Modes.CardBattle.Hud;

/// <summary>One side's hearts. Each blow to the team costs one, however hard it is.</summary>
public sealed class TeamHealthUI : TQBehaviour
{
    [Setting] ETeamIndex m_Team;
    [Setting] bool m_LoseHeartsFromRight;

    List<Toggle> m_Hearts = [];
    TeamBattleData? m_TeamBattle;
    int m_CurrentHeartIndex;

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Hearts = Object.GetAll<Toggle>(includeInactive: true);
        m_CurrentHeartIndex = m_LoseHeartsFromRight ? m_Hearts.Count - 1 : 0;
        BattleManager.OnBattleDataCreated += OnBattleDataCreated;
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (BattleManager.IsInstanciated && BattleManager.Instance.Mode != EBattleMode.PVP) Object.SetActive(false);
    }

    protected override void OnDestroyed()
    {
        // The event is static and outlives this object, so it would go on calling it.
        BattleManager.OnBattleDataCreated -= OnBattleDataCreated;
        if (m_TeamBattle != null) m_TeamBattle.OnTakeDamage -= OnTakeDamage;
        base.OnDestroyed();
    }

    void OnBattleDataCreated(BattleData battleData)
    {
        m_TeamBattle = battleData.Teams.LastOrDefault(team => team.TeamIndex == m_Team);
        if (m_TeamBattle != null) m_TeamBattle.OnTakeDamage += OnTakeDamage;
    }

    void OnTakeDamage(float damage)
    {
        // Without hearts the index is out of range. Leaving here also spares Clamp an upper limit
        // below its lower one, which would throw.
        if (!m_Hearts.IsInRange(m_CurrentHeartIndex)) return;
        m_Hearts[m_CurrentHeartIndex].IsOn = false;
        // Three hearts lost from the right go out as 2, 1, 0. The index then stays at 0, and
        // further blows change nothing.
        m_CurrentHeartIndex = Math.Clamp(m_CurrentHeartIndex + (m_LoseHeartsFromRight ? -1 : 1), 0, m_Hearts.Count - 1);
    }
}
