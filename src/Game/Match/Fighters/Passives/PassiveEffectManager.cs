using PawBrawl.App.Timing;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Fighters.Passives;

/// <summary>
/// The passive effects of one unit, and with them what all its properties come to. The host tells every peer what is
/// added, so they all reckon alike.
/// </summary>
public sealed partial class PassiveEffectManager : TQObject
{
    const float c_CleanUpEvery = 0.5f;
    const double c_ForTheWholeMatch = 10000;

    readonly List<PassiveEffect> m_Effects = [];
    readonly Dictionary<EUnitProperty, List<Action>> m_PropertyListeners = [];
    readonly List<EUnitProperty> m_PropertyChanged = [];
    UnitNetworker? m_UnitNetworker;
    EPassiveEffect m_CurrentBuddyEffect = EPassiveEffect.None;

    public event Action<PassiveEffect>? OnNewEffect, OnRemovedEffect;

    /// <summary>Seconds since the level was loaded.</summary>
    public static double GetTime() => World.Clock.SinceSceneLoad;

    /// <summary>For the host: gives a unit an effect on all peers.</summary>
    public static void ApplyPassiveEffect(UnitNetworker? unit, EPassiveEffect effect, double duration)
    {
        if (effect != EPassiveEffect.None && unit != null && unit.HasStateAuthority) unit.RPC_AddPassiveEffect(effect, duration);
    }

    public void SetNetworker(UnitNetworker networker) => m_UnitNetworker = networker;

    /// <summary>Adds one more, or renews the one that would end first when the unit cannot have more.</summary>
    public void AddPassiveEffect(EPassiveEffect name, double duration)
    {
        if (PassiveEffect.GetEffect(name) is not { } effect)
        {
            TQLog.Error($"PassiveEffect \"{name}\" not found !");
            return;
        }
        double now = GetTime();
        if (effect.Data.GlobalStackDuration)
            foreach (var other in m_Effects)
                if (other.Name == name) other.Renew(now, duration);
        if (GetEffectStackCount(name) >= effect.Data.StackLimit)
        {
            GetFirstToFinishEffect(name)?.Renew(now, duration);
            return;
        }
        m_Effects.Insert(0, effect);
        effect.Start(now, duration, m_UnitNetworker);
        MarkChanged(effect);
        OnNewEffect?.Invoke(effect);
    }

    /// <summary>What a buddy in the field gives its master; the next one takes its place.</summary>
    public void SetBuddyPassiveEffect(EPassiveEffect name)
    {
        if (m_CurrentBuddyEffect != EPassiveEffect.None) StopEffect(m_CurrentBuddyEffect);
        m_CurrentBuddyEffect = name;
        if (name != EPassiveEffect.None) AddPassiveEffect(name, c_ForTheWholeMatch);
    }

    public void StopEffect(EPassiveEffect name)
    {
        if (GetEffect(name) is { } effect) RemoveEffect(effect);
    }

    public void RemoveEffect(PassiveEffect effect)
    {
        if (!m_Effects.Remove(effect)) return;
        effect.End();
        MarkChanged(effect);
        OnRemovedEffect?.Invoke(effect);
    }

    /// <summary>The unit was knocked out.</summary>
    public void FireDeath()
    {
        foreach (var effect in m_Effects.ToArray())
            if (!effect.Data.KeepAfterDeath && effect.Name != m_CurrentBuddyEffect) RemoveEffect(effect);
    }

    public void LaunchHitAnimations(EPassiveEffect name) => GetEffect(name)?.LaunchHitAnimations();

    /// <summary>A blow was taken by what changes that property.</summary>
    public void LaunchHitAnimations(EUnitProperty property)
    {
        foreach (var effect in m_Effects)
            if (effect.Data.HasProperty(property)) effect.LaunchHitAnimations();
    }

    /// <param name="onValueChange">Called when the property may have changed.</param>
    public void AddListener(EUnitProperty property, Action onValueChange)
    {
        if (!m_PropertyListeners.TryGetValue(property, out var listeners)) m_PropertyListeners[property] = listeners = [];
        listeners.Add(onValueChange);
    }

    public void RemoveListener(EUnitProperty property, Action onValueChange)
    {
        if (m_PropertyListeners.TryGetValue(property, out var listeners) && listeners.Remove(onValueChange) && listeners.Count == 0) m_PropertyListeners.Remove(property);
    }

    /// <summary>Tells the listeners although no effect changed.</summary>
    public void RefreshProperty(EUnitProperty property)
    {
        if (!m_PropertyChanged.Contains(property)) m_PropertyChanged.Add(property);
    }

    public override void Update()
    {
        base.Update();
        if (m_Effects.Count > 0 && TimeLimiter.IsNotLimited(c_CleanUpEvery, this)) RemoveExpired();
        TellListeners();
        for (int i = 0; i < m_Effects.Count; i++)
        {
            var effect = m_Effects[i];
            bool active = IsMet(effect.Data.Condition);
            if (active && m_UnitNetworker is { } unit && unit != null && unit is { HasStateAuthority: true, IsLateSpawned: true }) effect.TryLaunchAction(GetTime(), unit);
            if (active == effect.IsActiveByCondition) continue;
            effect.IsActiveByCondition = active;
            MarkChanged(effect);
        }
    }

    public override void Shutdown()
    {
        base.Shutdown();
        TimeLimiter.Clear(this);
        foreach (var effect in m_Effects) effect.FallSilent();
    }

    bool IsMet(EPassiveEffectCondition condition) => condition switch
    {
        EPassiveEffectCondition.IntoWater => m_UnitNetworker.Live()?.Navigator is { IsSwimming: true },
        EPassiveEffectCondition.Moving => m_UnitNetworker.Live()?.Navigator?.IsMoving() == true,
        _ => true,
    };

    /// <summary>Listeners may change properties again; those are told in the next frame.</summary>
    void TellListeners()
    {
        int count = m_PropertyChanged.Count;
        for (int i = 0; i < count; i++)
        {
            if (!m_PropertyListeners.TryGetValue(m_PropertyChanged[i], out var listeners)) continue;
            for (int k = 0; k < listeners.Count; k++) listeners[k]();
        }
        m_PropertyChanged.RemoveRange(0, count);
    }

    void MarkChanged(PassiveEffect effect)
    {
        foreach (var modifier in effect.Data.PropertyModifications) RefreshProperty(modifier.Property);
    }

    void RemoveExpired()
    {
        double now = GetTime();
        for (int i = m_Effects.Count - 1; i >= 0; i--)
            if (i < m_Effects.Count && m_Effects[i].IsExpired(now)) RemoveEffect(m_Effects[i]);
    }
}
