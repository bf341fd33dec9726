namespace PawBrawl.Match.Fighters.States;

/// <summary>Held by one or more skills until the last of them lets go.</summary>
public sealed class SkillControlState(FighterStateMachine stateMachine) : BaseFighterState(EFighterState.SkillControl, stateMachine)
{
    readonly Dictionary<object, double> m_TimeTab = [];
    readonly List<object> m_Expired = [];
    EFighterState m_ReleaseStateReference = EFighterState.Fighting;

    /// <summary>Seconds until the last control ends; not above 0 when there is none.</summary>
    public double TimeLeft => GetTimeLeft();

    public double GetTimeLeft() => m_TimeTab.Values.DefaultIfEmpty(0).Max() - GetTime();

    public static double GetTime() => World.Clock.SinceSceneLoad;

    public bool IsOnSkillControlOf(object key) => m_TimeTab.ContainsKey(key);

    /// <summary>Replaces what the same key asked for before, also by less.</summary>
    public void AddDuration(float duration, object key)
    {
        m_TimeTab[key] = GetTime() + duration;
        Fighter.StopMoving(duration);
    }

    public void RemoveDuration(object key, bool recalculateImmobile)
    {
        if (!m_TimeTab.Remove(key)) return;
        if (m_TimeTab.Count == 0) StopSkillControl();
        if (recalculateImmobile) Immobilise(GetTimeLeft());
    }

    public void RemoveAllDuration()
    {
        m_TimeTab.Clear();
        StopSkillControl();
    }

    public void SetReleaseState(EFighterState state)
    {
        if (state != EFighterState.SkillControl) m_ReleaseStateReference = state;
    }

    public override void Enter()
    {
        base.Enter();
        m_StateMachine._SetIsUnderSkillControl(true);
        Fighter.Navigator?.StopMoving(stopVelocity: false, turnKinematic: false);
        if (m_TimeTab.Count == 0) StopSkillControl(); // the shortest pushes are over before this begins
    }

    public override void Exit()
    {
        base.Exit();
        if (Fighter.InNetworkPipeline) Fighter.IsUnderSkillControl = false;
    }

    public override void Update()
    {
        base.Update();
        if (!Fighter.InNetworkPipeline) return;
        Fighter.IsUnderSkillControl = true;
        double now = GetTime();
        foreach (var (key, end) in m_TimeTab)
            if (end <= now) m_Expired.Add(key);
        foreach (var key in m_Expired) RemoveDuration(key, recalculateImmobile: false);
        m_Expired.Clear();
    }

    void StopSkillControl()
    {
        // Reset for the next control, which must not end in the state that this one was given.
        var release = m_ReleaseStateReference;
        m_ReleaseStateReference = EFighterState.Fighting;
        m_StateMachine._SetIsUnderSkillControl(false);
        m_StateMachine.ChangeState(release);
        Immobilise(0);
    }

    /// <summary>A buddy may be called home out of a skill, which ends after it has gone.</summary>
    void Immobilise(double seconds)
    {
        if (Fighter.InNetworkPipeline) Fighter.Immobile = seconds;
    }
}
