using System.Numerics;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Bots.Actions;
using PawBrawl.Match.Bots.Brain;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Bots.Missions;

/// <summary>Goes for the best enemy in sight, with a buddy.</summary>
public sealed class AttackAppState : BotMissionState
{
    /// <summary>Nearer enemies bother it, farther ones less and less.</summary>
    const float c_Bothers = 6, c_FarAway = 0.15f, c_BetterThanNothing = 0.32f, c_Crown = 0.18f, c_CatchesUp = 0.3f, c_Needless = 0.2f;
    const int c_WorthNothing = 10;

    /// <summary>Seconds beside a rival in peace after which it grows restless, and how much more it likes a fight with each further one.</summary>
    const float c_Patience = 5, c_Restless = 0.02f, c_MostRestless = 0.3f, c_MostRestlessInTeam = 0.1f;

    double m_InPeaceSince;

    public AttackAppState(VoduzBotApp bot) : base(bot, EBotMissionState.Attack,
        new GoToOpponentRangeActionState(bot), new SpawnAttackBuddyActionState(bot), new BotAttackActionState(bot), new ChaseRangeActionState(bot))
    {
        Blackboard.OnVoduzOpponentEnterSight += () => { if (Blackboard.OpponentPlayersInSight.Count == 1) m_InPeaceSince = World.Clock.SinceSceneLoad; };
        Blackboard.OnVoduzOpponentExitSight += TryAbortMission;
        Blackboard.OnBuddyOpponentExitSight += TryAbortMission;
        Blackboard.OnVoduzAllyExitSight += AbortMission;
        Blackboard.OnBuddyAllyExitSight += AbortMission;
        Blackboard.OnLowLife += AbortMission;
    }

    /// <summary>A buddy without its master is only worth a fight when it is close.</summary>
    public override bool CanMissionBeSelected() => GetAvailableTarget() is { } nearest && !Blackboard.IsLetGo(nearest) && (Blackboard.OpponentPlayersInSight.Count > 0 || Vector3.Distance(nearest.Object.Position, Avatar.Object.Position) < c_Bothers);

    /// <summary>Whoever leads has the most to lose, and everybody is after him, most of all those who have fallen behind. Gentle bots leave a beginner his lead.</summary>
    public override float Evaluate()
    {
        float here = base.Evaluate() + Greed * ToWin() + Restlessness(), away = here - c_FarAway * Math.Clamp((ToNearest() - c_Bothers) / c_Bothers, 0, 1);
        return Math.Max(away, Math.Min(here, c_BetterThanNothing));
    }

    public override void Exit()
    {
        base.Exit();
        Blackboard.BotTarget = null;
        m_InPeaceSince = World.Clock.SinceSceneLoad;
    }

    protected override bool InitBlackboardMembers() => GoTo(ChooseTarget());

    /// <summary>Nobody mines beside a rival for ever as if he were not there, but for those whom a newcomer is to beat.</summary>
    float Restlessness() => Blackboard.BotDifficulty < 0 ? 0
        : Math.Clamp(c_Restless * (float)(World.Clock.SinceSceneLoad - Math.Max(m_InPeaceSince, Blackboard.HitAt) - c_Patience), 0, Blackboard.AllAllies.Count > 0 ? c_MostRestlessInTeam : c_MostRestless);

    /// <summary>From those in sight. Nobody who could mine looks for a fight with who has nothing to lose, unless he is in one.</summary>
    float ToWin()
    {
        float mine = RichesOf(Avatar), riches = mine, crown = 0;
        int most = 0;
        for (int i = 0; i < Blackboard.OpponentPlayersInSight.Count; i++)
        {
            if (Blackboard.OpponentPlayersInSight[i].Live() is not VoduzNetworker { Killed: false } opponent) continue;
            if (opponent.Team == LeadingTeam) crown = c_Crown;
            riches = Math.Max(riches, RichesOf(opponent));
            most = Math.Max(most, opponent.CrystalCount);
        }
        if (most < c_WorthNothing && World.Clock.SinceSceneLoad > Blackboard.HitAt + c_Patience && BotCrystalBrain.IsThereAvailableCrystal()) return -c_Needless;
        return crown + c_CatchesUp * (riches - mine);
    }

    float ToNearest() => GetAvailableTarget().Live() is { } nearest ? Vector3.Distance(nearest.Object.Position, Avatar.Object.Position) : 0;

    /// <summary>Whoever it is after is still there; nobody runs after what he does not see.</summary>
    void TryAbortMission()
    {
        if (Blackboard.BotTarget is not { } target || !Blackboard.OpponentsInSight.Contains(target)) AbortMission();
    }
}
