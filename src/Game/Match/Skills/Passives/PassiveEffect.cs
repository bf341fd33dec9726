using System.Text;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Tools;

namespace PawBrawl.Match.Skills.Passives;

/// <summary>A passive effect that one unit has for a time.</summary>
public sealed class PassiveEffect
{
    static readonly Dictionary<EPassiveEffect, SSPassiveEffect?> s_Data = [];

    PassiveEffectFeedbacksManager? m_FeedbacksManager;

    PassiveEffect(EPassiveEffect name, SSPassiveEffect data) => (Name, Data) = (name, data);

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

    public void Renew(double time, double duration) => (StartTime, Duration) = (time, duration);
    public void End() => m_FeedbacksManager?.LaunchEndFXs();
    public void LaunchHitAnimations() => m_FeedbacksManager?.LaunchHitAnimations();

    public double GetTimeLeft(double now) => Duration - (now - StartTime);
    public bool IsExpired(double now) => Duration < now - StartTime;

    public override string ToString()
    {
        var text = new StringBuilder($"Passive Effect {Name}");
        foreach (var modifier in Data.PropertyModifications) text.Append('\n').Append(modifier);
        return text.ToString();
    }
}
