using System.Numerics;
using PawBrawl.Match.Bots.Brain;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Bots.Actions;

/// <summary>One step of a mission. It ends, and the next one follows; or it is aborted, and the mission with it.</summary>
public abstract class BotActionState(VoduzBotBaseApp bot, EBotAction action) : FSMState(action)
{
    const float c_TooFar = 700, c_TooHigh = 50, c_GentlestRange = 0.58f, c_BestRange = 0.6f;

    public event Action? OnActionEnd, OnActionAbort;

    protected VoduzBotBaseApp VoduzBotApp => bot;
    protected PBBotBlackboard Blackboard => bot.BotBlackboard;
    protected VoduzNetworker VoduzBotNetworker => bot.BotBlackboard.VoduzNetworker;

    /// <summary>Such as the rivals of a first match. They wait long between their blows, and walk about meanwhile.</summary>
    protected bool Dawdles => Blackboard.BotDifficulty < 0;

    /// <summary>Seconds, and whether the action has done its work when they are over. Both are set anew at each start.</summary>
    protected float ActionTimeOut { get; set; }
    protected bool EndsWithTimeOut { get; set; }

    public override void Enter()
    {
        base.Enter();
        Blackboard.BotAction = GetType().Name;
        (ActionTimeOut, EndsWithTimeOut) = (BotBalancingHelper.c_BaseActionTimeOut, false);
    }

    public override void Update()
    {
        base.Update();
        if (IsOver() || StateTime < ActionTimeOut) return;
        if (EndsWithTimeOut) TerminateAction();
        else AbortAction();
    }

    protected void TerminateAction()
    {
        if (IsOver()) return;
        EndState();
        OnActionEnd?.Invoke();
    }

    protected void AbortAction()
    {
        if (IsOver()) return;
        EndState();
        OnActionAbort?.Invoke();
    }

    protected void StopBotMove() => bot.BotIAMove.Stop(false);

    /// <summary>Whoever is followed is followed to where he is now.</summary>
    protected void UpdateGoToPosition()
    {
        if (Blackboard.BotTarget is { } target) Blackboard.GoToTarget = target.Object.Position;
    }

    /// <summary>Goes on towards the mission's target. To be called in each frame.</summary>
    /// <param name="tolerance">How near is there.</param>
    protected void MoveToNetworker(float? tolerance = null)
    {
        if (Blackboard.GoToTarget is not { } target || VoduzBotNetworker.IsUnderSkillControl) StopBotMove();
        else if (Distance <= c_TooFar && target.Y <= c_TooHigh) bot.BotIAMove.FollowP0(target, tolerance);
        else if (bot is VoduzBotFTUEApp) bot.ChangeState(States.EVoduzBotState.StandBy);
        else AbortAction();
    }

    /// <summary>To the mission's target.</summary>
    protected float Distance => Blackboard.GoToTarget is { } target ? Vector3.Distance(target, VoduzBotNetworker.Object.Position) : float.PositiveInfinity;

    protected float WeaponRange => VoduzBotNetworker.GetSSAttack().Live()?.Range ?? 0;

    /// <summary>Gentle bots come nearer than their weapon asks for. The best leave some room too: who is struck at has moved when the blow lands.</summary>
    protected float ScaledRange => WeaponRange * float.Lerp(c_GentlestRange, c_BestRange, Blackboard.BotDifficulty);
}
