using PawBrawl.Engine.Physics;
using PawBrawl.Modes.CardBattle.Fighters;
using PawBrawl.Modes.CardBattle.Flow;
using PawBrawl.Modes.CardBattle.Teams;

namespace PawBrawl.Modes.CardBattle.Field;

/// <summary>A side's goal, with its tag. Whatever comes in from another side costs it a heart; a fighter does so once and then leaves the field.</summary>
public sealed class GoalZone : TQBehaviour
{
    readonly HashSet<BattleController> m_CharactersTriggeredGoalZone = [];
    TeamBattleData? m_TeamBattleData;

    protected override void OnCreate()
    {
        base.OnCreate();
        BattleManager.OnBattleDataCreated += TakeTeam;
    }

    protected override void OnDestroyed()
    {
        BattleManager.OnBattleDataCreated -= TakeTeam;
        base.OnDestroyed();
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag == Object.Tag) return;
        if (other.Get<BattleController>() is { } controller)
        {
            if (!m_CharactersTriggeredGoalZone.Add(controller)) return;
            controller.SetVictoryState();
        }
        m_TeamBattleData?.TakeDamage(1);
    }

    void TakeTeam(BattleData battle) => m_TeamBattleData = battle.Teams.LastOrDefault(team => team.TeamIndex.ToString() == Object.Tag);
}
