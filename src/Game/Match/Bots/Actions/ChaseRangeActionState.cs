namespace PawBrawl.Match.Bots.Actions;

/// <summary>Within its weapon's reach. Once there, it only follows who gets a step further away.</summary>
public sealed class ChaseRangeActionState(VoduzBotBaseApp bot) : ChaseBaseActionState(bot, EBotAction.ChaseRange)
{
    bool m_IsInRange;

    public override void Enter()
    {
        base.Enter();
        m_IsInRange = false;
    }

    protected override float GetAttackRange()
    {
        float range = ScaledRange + (m_IsInRange ? 1 : 0);
        m_IsInRange = Distance <= range;
        return range;
    }
}
