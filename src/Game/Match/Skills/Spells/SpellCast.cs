/*
 * Carries one cast of a spell from frame to frame for its owner. The first Update calls Start,
 * which adds up the delay and prepares the owner; once the delay has run out, Act calls
 * LaunchAction, once for a plain spell and at intervals for a persistent one. Rest then shows the
 * end and either clears the copy or hands it back for reuse. Clear takes off what the cast has
 * hung on its owner, and sets m_IsOver, which the other steps check.
 */
using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.App.Timing;
using PawBrawl.Engine.Sound;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Skills.Charges;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.UI.Motion;

namespace PawBrawl.Match.Skills.Spells;

/// <summary>
/// One spell from its casting to its end. Every peer runs it; what it does to others, and what it puts into the arena, is up
/// to the caster's host.
/// </summary>
sealed partial class SpellCast(SSSpell data, UnitNetworker owner, EDamageSource source) : IRunningSkill
{
    readonly List<TweenPropertyModifier> m_TweenToDestroy = [];

    /// <summary>Sounds that would never end by themselves are heard as long as the spell lasts.</summary>
    readonly Dictionary<Guid, SoundInstance> m_Lasting = [];
    Vector3? m_Forward = owner.Object.Forward;
    float m_Delay, m_CurrentTime;
    int m_ActionFXCount;
    bool m_Started, m_ForwardTargetAtCast, m_CameraShakeFired, m_IsOver;

    /// <summary>
    /// No elapsed time reaches an infinite interval, so a persistent spell can last without
    /// repeating its action.
    /// </summary>
    float ActionInterval => data.CastActionOnlyAtStart ? float.PositiveInfinity : data.ActionInterval;

    /// <summary>
    /// Belongs before the first Update: Start adds DelayBeforeStart to it, so 0.5 here and 1 there
    /// make 1.5 seconds. A later call would overwrite the sum.
    /// </summary>
    public void SetDelay(float seconds) => m_Delay = seconds;

    public void Update()
    {
        if (owner == null || !owner.InNetworkPipeline)
        {
            Rest(); // without its caster it could do nothing any more
            return;
        }
        if (!m_Started) Start();
        // Start comes first, so a spell without delay acts in its very first Update. The delay
        // then stays below zero and Act runs at each further one.
        if ((m_Delay -= World.Clock.Delta) <= 0) Act();
        if (!m_IsOver && data.ForwardTargetContinuously) RotateOwner();
    }

    public void Clear()
    {
        // Set before the rest, so that an Act or Update still under way neither ends the spell
        // twice nor turns the owner again.
        m_IsOver = true;
        TimeLimiter.Clear(this);
        foreach (var tween in m_TweenToDestroy) tween.Live()?.Destroy();
        foreach (var sound in m_Lasting.Values) sound.Stop(fade: true);
        if (owner == null) return;
        // Start adds this handler only with StopEntrySkillAtEnd; removing one that was not added
        // does nothing.
        owner.OnKilled -= Rest;
        if (data.StopEntrySkillAtEnd) StopEntrySkill();
    }

    void Start()
    {
        m_Started = true;
        m_Delay += data.DelayBeforeStart;
        // Must follow the sum above. Without any delay, cast and start fall together and a second
        // turn is not needed.
        m_ForwardTargetAtCast = data.ForwardTargetAtCast && m_Delay > 0;
        if (data.SuperChargeInitiator.Activated) SuperCharge.InitSuperCharge(owner, data.SuperChargeInitiator);
        if (data.ForwardTargetAtStart) TurnToTargets();
        foreach (var values in data.TweenModifications)
        {
            var tween = owner.Object.Add<TweenPropertyModifier>();
            tween.Init(values);
            // The tweens sit on the owner and not on the spell, so Clear needs this list to take
            // them off.
            m_TweenToDestroy.Add(tween);
        }
        if (data.StopEntrySkillAtEnd) owner.OnKilled += Rest;
        SkillLook.ShowSide(data.Object, owner.Team);
    }

    void Act()
    {
        m_CurrentTime += World.Clock.Delta;
        // The action comes before the check of the duration, so the last update can still act. The
        // action may also end the spell, for example by killing the owner, hence the look at
        // m_IsOver before Rest.
        if (!data.Persistent || TimeLimiter.IsNotLimited(ActionInterval, this)) LaunchAction();
        if (!m_IsOver && (!data.Persistent || m_CurrentTime > data.Duration)) Rest();
    }

    void LaunchAction()
    {
        if (owner == null) return;
        data.FireAction();
        if (!m_CameraShakeFired && data.CameraShake.Intensity > 0) CameraManager.Shake(data.CameraShake.Intensity, data.CameraShake.Duration, data.Object.Position, data.Object);
        // Set even when there was nothing to shake, so a persistent spell shakes the camera at its
        // first action or not at all.
        m_CameraShakeFired = true;
        if (m_ForwardTargetAtCast) TurnToTargets();
        if (owner.HasStateAuthority) owner.FighterStateMachine?.SkillStateMachine.StartSkill(data.SkillState);

        int affected = ApplyToTargets();
        ShowAction(affected);
        if (affected == 0 && data.StopEntrySkillIfNotTarget) StopEntrySkill();
        if (owner.HasStateAuthority)
            foreach (var action in data.Actions) action.Spawn(owner, data.Object.Position, null, affected > 0, source, atOnce: true);
        if (owner.VoduzMaster.Live() is { } player)
            foreach (var action in data.OnPlayerActions) action.Apply(player, data.Object);
        if (data.SuperChargeInitiator.Activated) SuperCharge.ResetSuperCharge(owner, data.SuperChargeInitiator.SuperChargeID, self: true);
    }

    /// <summary>A lasting spell is seen and heard at each so many actions.</summary>
    void ShowAction(int affected)
    {
        // With ActionPerFX 3 the count goes 0, 1, 2, 0, so actions 1, 4 and 7 are shown. A miss
        // that stays silent still counts. Math.Max keeps the remainder from dividing by zero.
        if ((m_ActionFXCount == 0 || !data.Persistent) && (affected > 0 || !data.NoFXWhenNoTarget)) Show(data.FX, affected == 0 && data.MissSFX.Length > 0 ? data.MissSFX : data.SFX);
        m_ActionFXCount = (m_ActionFXCount + 1) % Math.Max(1, data.ActionPerFX);
    }

    /// <summary>It is over.</summary>
    void Rest()
    {
        Show(data.AtEndFX, data.AtEndSFX);
        if (data.Template is not { } template || template == null)
        {
            data.Clear();
            return;
        }
        SkillLook.End(template.Object, data.Object);
        ReusedCopies.Return(template.Object, data.Object);
    }

    void Show(SSFX fx, SoundEvent[] sounds)
    {
        VFXManager.CreateVFX(data.Object.Position, fx, null, m_Forward);
        // A lasting sound that already plays is not started again. Otherwise each action would add
        // one, and Clear could stop only the last.
        foreach (var sound in sounds)
            if (!m_Lasting.ContainsKey(sound.Id) && SFXManager.CreateSFX(sound, data.Object.Position, hero: owner.Live()?.Hero) is { Lasts: true } lasting) m_Lasting[sound.Id] = lasting;
    }

    void StopEntrySkill()
    {
        // Only the peer with authority over a living owner may end its entry skill. The state
        // machine is looked up when the delay is over, as it may be gone by then.
        if (!owner.InNetworkPipeline || !owner.HasStateAuthority || owner.Killed) return;
        CoroutineManager.Delay(data.StopEntrySkillDelay, () => owner.FighterStateMachine?.ExitEntrySkillState(), owner.ActionWorldObject);
    }
}
