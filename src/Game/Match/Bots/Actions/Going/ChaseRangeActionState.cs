using System.Numerics;

namespace PawBrawl.Match.Bots.Actions;

/// <summary>
/// Within its weapon's reach. Once there, it only follows who gets a step further away, and good bots do not stand still for
/// who aims at them. Those who wait for seconds before they strike again walk about him, with rests.
/// </summary>
public sealed class ChaseRangeActionState(VoduzBotBaseApp bot) : ChaseBaseActionState(bot, EBotAction.ChaseRange)
{
    const float c_StillReaches = 0.95f, c_ShortestStep = 0.5f, c_LongestStep = 1.2f, c_StepSpeed = 0.5f, c_StrollSpeed = 0.4f;

    bool m_IsInRange, m_Rests;
    float m_TurnsAt, m_Side = 1;

    float StepSpeed => !Dawdles ? c_StepSpeed * Math.Min(Blackboard.BotDifficulty, 1) : m_Rests ? 0 : c_StrollSpeed;

    public override void Enter()
    {
        base.Enter();
        (m_IsInRange, m_TurnsAt) = (false, Lehmer.Range(0, c_LongestStep));
    }

    public override void Update()
    {
        base.Update();
        if (!IsOver() && m_IsInRange) StepAside();
    }

    public override void Exit()
    {
        base.Exit();
        VoduzBotApp.Push(Vector2.Zero);
    }

    protected override float GetAttackRange()
    {
        float range = m_IsInRange ? Math.Min(ScaledRange + 1, WeaponRange * c_StillReaches) : ScaledRange;
        m_IsInRange = Distance <= range;
        return range;
    }

    void StepAside()
    {
        if (StateTime > m_TurnsAt)
        {
            m_TurnsAt = StateTime + Lehmer.Range(c_ShortestStep, c_LongestStep);
            m_Rests = Dawdles && !m_Rests;
            if (!m_Rests) m_Side = -m_Side;
        }
        var way = (Blackboard.GoToTarget!.Value - VoduzBotNetworker.Object.Position).XZ();
        VoduzBotApp.Push(new Vector2(-way.Y, way.X).NormalizedSafe() * m_Side * StepSpeed);
    }
}
