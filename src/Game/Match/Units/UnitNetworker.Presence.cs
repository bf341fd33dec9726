using PawBrawl.Data.Creatures;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Units;

public abstract partial class UnitNetworker
{
    const int c_ReadyChecks = 12;
    const float c_CheckEvery = 0.2f, c_EngagedInCombatDuration = 3;

    int m_ReadyChecks;
    double m_EngagedUntil;

    /// <summary>It can be found and belongs to a team. On every peer, once.</summary>
    public event Action? OnReady;

    /// <summary>The match stands still, and goes on. On every peer.</summary>
    public event Action? OnStop, OnResume;

    public bool IsReady { get; private set; }

    /// <summary>On the host: it neither moves nor is hurt until the match goes on.</summary>
    public bool IsStoped { get; private set; }

    /// <summary>On the host: nobody does or suffers anything before the fight has begun for all. Some are there earlier than others.</summary>
    public bool MayAct => !IsStoped && MatchCourse.Current is not { IsGameStarted: false };

    /// <summary>Hit or was hit within the last seconds. For the host.</summary>
    public bool EngagedInCombat => World.Clock.SinceSceneLoad < m_EngagedUntil;

    public static void StopAll()
    {
        for (int i = 0; i < s_Instances.Count; i++) s_Instances[i].Pause(true);
    }

    public static void ResumeAll()
    {
        foreach (var unit in s_Instances.ToArray()) // some go as soon as it goes on
            if (unit.InNetworkPipeline) unit.Pause(false);
    }

    protected virtual void SpawnedReady() { }

    protected override void OnStoped()
    {
        base.OnStoped();
        if (Navigator is not { } navigator) return;
        navigator.StopMoving(stopVelocity: true, turnKinematic: true);
        navigator.Enable = false;
    }

    protected override void OnResumed()
    {
        base.OnResumed();
        if (Navigator is not { } navigator) return;
        navigator.Enable = true;
        navigator.RigidBody.IsKinematic = false;
    }

    void Pause(bool stops)
    {
        (stops ? OnStop : OnResume)?.Invoke();
        if (!HasStateAuthority || IsStoped == stops) return;
        IsStoped = stops;
        if (stops) OnStoped();
        else
        {
            OnResumed();
            RefreshStats(); // it may have fallen in the moment in which the match stood still, or got up since
        }
    }

    void EngageInCombat() => m_EngagedUntil = World.Clock.SinceSceneLoad + c_EngagedInCombatDuration;

    /// <summary>Its team may come a little later than itself.</summary>
    void CheckReady()
    {
        if (!InNetworkPipeline || IsReady) return;
        if (DetectorCollider != null && Unit != EUnitType.None && Team != EPawBrawlTeam.None)
        {
            IsReady = true;
            SpawnedReady();
            OnReady?.Invoke();
        }
        else if (++m_ReadyChecks < c_ReadyChecks) CoroutineManager.Delay(c_CheckEvery, CheckReady, ActionWorldObject);
        else
        {
            TQLog.Error($"{Character} UnitNetworker never Ready.", this);
            if (DetectorCollider == null) TQLog.Error("DetectorCollider stay to null.", this);
            if (Unit == EUnitType.None) TQLog.Error("Unit stay to null.", this);
            if (Team == EPawBrawlTeam.None) TQLog.Error("Team stay to None team.", this);
        }
    }
}
