/*
 * Holds one running effect of a unit: the data asset, the clock, the last time of each repeated
 * action and the feedbacks. GetEffect only creates it; Start must follow to set the clock and show
 * the visuals. It does not end by itself: PassiveEffectManager asks IsExpired, removes it and then
 * calls End.
 */
using System.Text;
using PawBrawl.Data.Creatures;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Fighters.Passives;

/// <summary>A passive effect that one unit has for a time.</summary>
public sealed class PassiveEffect
{
    /// <summary>
    /// Shared by the effects of all units. A null is stored too, so a name without an asset is
    /// loaded only once.
    /// </summary>
    static readonly Dictionary<EPassiveEffect, SSPassiveEffect?> s_Data = [];

    /// <summary>When each action was last done.</summary>
    readonly double[] m_ActionsTime;
    /// <summary>
    /// Stays null when there is no unit at the start or the data has no feedback, hence the null
    /// checks in the calls below.
    /// </summary>
    PassiveEffectFeedbacksManager? m_FeedbacksManager;

    PassiveEffect(EPassiveEffect name, SSPassiveEffect data) => (Name, Data, m_ActionsTime) = (name, data, new double[data.Actions.Count]);

    public EPassiveEffect Name { get; }
    public SSPassiveEffect Data { get; }

    /// <summary>Seconds on its manager's clock.</summary>
    public double StartTime { get; private set; }
    public double Duration { get; private set; } = 1;

    /// <summary>What its condition came to when it was last asked.</summary>
    public bool IsActiveByCondition { get; internal set; } = true;

    /// <summary>None for a name without an asset.</summary>
    public static PassiveEffect? GetEffect(EPassiveEffect name)
    {
        if (!s_Data.TryGetValue(name, out var data)) s_Data[name] = data = PawBrawlRessourcesHelper.LoadPassiveEffect(name);
        return data != null ? new PassiveEffect(name, data) : null;
    }

    public void Start(double time, double duration, UnitNetworker? unit)
    {
        if (unit != null && Data.FxFeedback is { } feedback)
        {
            m_FeedbacksManager = new PassiveEffectFeedbacksManager(feedback, unit);
            m_FeedbacksManager.LaunchStartFXs();
        }
        Renew(time, duration);
    }

    /// <summary>
    /// Moves only the clock. The action times stay, so a renewed effect keeps its casting rhythm
    /// and does not show its start again.
    /// </summary>
    public void Renew(double time, double duration) => (StartTime, Duration) = (time, duration);
    public void End() => m_FeedbacksManager?.LaunchEndFXs();
    public void LaunchHitAnimations() => m_FeedbacksManager?.LaunchHitAnimations();

    /// <summary>Its unit is gone.</summary>
    internal void FallSilent() => m_FeedbacksManager?.StopSFX();

    /// <summary>Casts what it is time for, on the ground below the unit. For the host.</summary>
    public void TryLaunchAction(double now, UnitNetworker unit)
    {
        for (int i = 0; i < m_ActionsTime.Length; i++)
        {
            var action = Data.Actions[i];
            // The times begin at 0 while the clock counts from the scene load. With an interval of
            // 5, an effect new at 30 casts in its first call, and then not before the clock is
            // past 35.
            if (now <= m_ActionsTime[i] + action.ActionIntervale) continue;
            m_ActionsTime[i] = now;
            if (action.CreateSpell.Value == ESpell.None) continue;
            var position = unit.Object.Position;
            // The search starts above the unit, so that ground a little higher than its position
            // is found too. Without a hit the spell is cast at the unit's own position.
            unit.Cast(SourceOf(unit.Unit), action.CreateSpell, Cast.Down(position.Up(4), 10, AWMask.SpellSurface, out var ground) ? ground.Point : position);
        }
    }

    /// <summary>
    /// Started at 10 for 5 seconds, it has 3 left at 12. The result is negative once the time is
    /// over.
    /// </summary>
    public double GetTimeLeft(double now) => Duration - (now - StartTime);
    /// <summary>
    /// Strictly less: an effect from 10 to 15 still counts at exactly 15.
    /// </summary>
    public bool IsExpired(double now) => Duration < now - StartTime;

    static EDamageSource SourceOf(EUnitType unit) => unit switch
    {
        EUnitType.Avatar => EDamageSource.VoduzPassiveEffect,
        EUnitType.Buddy1 => EDamageSource.Buddy1PassiveSkill,
        EUnitType.Buddy2 => EDamageSource.Buddy2PassiveSkill,
        EUnitType.Buddy3 => EDamageSource.Buddy3PassiveSkill,
        EUnitType.UnitSpecial => EDamageSource.UnitSpecial,
        _ => EDamageSource.None,
    };

    public override string ToString()
    {
        var text = new StringBuilder($"Passive Effect {Name}");
        foreach (var modifier in Data.PropertyModifications) text.Append('\n').Append(modifier);
        return text.ToString();
    }
}
