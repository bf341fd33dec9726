/*
 * Plays the visuals and sounds of one effect on its unit at start, hit and end. LaunchWorldFX
 * lists the animators of what it creates, and SetTriggerAnimation drives them all; a continuous FX
 * without an animator goes into a second list and is destroyed at the end. LaunchStartFXs comes
 * first, as it fills these lists and starts the sound that StopSFX ends.
 */
using System.Numerics;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Sound;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Fighters.Passives;

/// <summary>
/// Shows one passive effect on one unit, on every peer by itself. Effects with an animator hear "Start", "Hit" and "Stop"
/// and end by the last; others are taken away.
/// </summary>
public sealed class PassiveEffectFeedbacksManager(SSPassiveEffectFeedbacks data, UnitNetworker networker)
{
    const string c_StartTriggerAnim = "Start", c_StopTriggerAnim = "Stop", c_HitTriggerAnim = "Hit";

    readonly List<SceneObject> m_ContinueFXsToDestroy = [];
    readonly List<Animator> m_FXsAnimator = [];
    SoundInstance? m_ContinueSFX;

    public UnitNetworker Networker => networker;

    public void LaunchStartFXs()
    {
        LaunchFXOnPlayer(data.OnTargetAtStart);
        LaunchContinuallyFXs();
        // Has to come after both launches, since only animators already listed hear the trigger.
        SetTriggerAnimation(c_StartTriggerAnim);
        m_ContinueSFX = Play(data.ContinueSFX);
    }

    public void LaunchEndFXs()
    {
        // Created before the trigger is sent, so an animator in the end FX hears "Stop" as well.
        LaunchFXOnPlayer(data.OnTargetAtEnd);
        RemoveContinueFX();
        SetTriggerAnimation(c_StopTriggerAnim);
        StopSFX();
        Play(data.EndSFX);
    }

    public void LaunchHitAnimations()
    {
        SetTriggerAnimation(c_HitTriggerAnim);
        Play(data.HitSFX);
    }

    /// <summary>Its unit may go before the effect ends.</summary>
    public void StopSFX()
    {
        m_ContinueSFX?.Stop(fade: true);
        // Forgotten after the stop, so a second call, from the end or from the loss of the unit,
        // does nothing.
        m_ContinueSFX = null;
    }

    public void LaunchContinuallyFXs()
    {
        if (LaunchFXOnPlayer(data.OnTargetContinue) is { } fx) AddContinueFX(fx);
    }

    /// <summary>Moves along with the unit.</summary>
    public SceneObject? LaunchFXOnPlayer(ENetworkVFX fx)
    {
        // Asked at each launch, because the unit can be gone by the time the effect ends.
        if (fx == ENetworkVFX.None || networker == null) return null;
        var parent = Parent;
        var made = LaunchWorldFX(fx, parent.Position, parent);
        if (made != null) networker.AttachObjectToGeometrie(made);
        return made;
    }

    /// <summary>Stays where the unit was.</summary>
    public SceneObject? LaunchFXOnTerrain(ENetworkVFX fx) => fx == ENetworkVFX.None ? null : LaunchWorldFX(fx, Parent.Position, null);

    public SceneObject? LaunchWorldFX(ENetworkVFX fx, Vector3 position, SceneObject? parent)
    {
        if (PawBrawlRessourcesHelper.LoadFX(fx, logError: true).Live()?.Copy(parent) is not { } made) return null;
        made.Position = position;
        if (made.GetBelow<Animator>() is { } animator) m_FXsAnimator.Add(animator);
        return made;
    }

    public void AddContinueFX(SceneObject fx)
    {
        // An FX with a listed animator on it or below it is left out: destroying it at the end
        // would cut off its "Stop" animation.
        if (!m_FXsAnimator.Exists(a => a != null && (a.Object == fx || a.Object.IsBelow(fx)))) m_ContinueFXsToDestroy.Add(fx);
    }

    public void RemoveContinueFX()
    {
        // An FX may have been destroyed before the effect ends, so each is checked first.
        foreach (var fx in m_ContinueFXsToDestroy)
            if (fx != null) fx.Destroy();
        m_ContinueFXsToDestroy.Clear();
    }

    /// <summary>
    /// Looked up anew each time; without a live anchor the unit's own object serves.
    /// </summary>
    SceneObject Parent => UnitNetworker.GetCharacterAnchor(networker.UID, data.Anchor).Live() ?? networker.Object;

    /// <summary>
    /// A fully hidden unit makes no sound, which would tell where it is. The result is null then,
    /// and also when the unit is gone.
    /// </summary>
    SoundInstance? Play(SoundEvent sound) => networker != null && !networker.UnitHider.IsFullyHidden ? SFXManager.CreateSFX(sound, networker.Object.Position, hero: networker.Hero) : null;

    void SetTriggerAnimation(string trigger)
    {
        foreach (var animator in m_FXsAnimator)
            if (animator != null) animator.SetTrigger(trigger);
    }
}
