using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Cameras;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Looks;

/// <summary>Lets a blow be felt: both stop for a moment, the one who is hit flashes white and is squashed, his player's picture shakes.</summary>
public sealed class HitFeedback : Component
{
    const float c_Pause = 0.06f, c_PauseOfKnockOut = 0.16f, c_Squash = 0.22f, c_Shake = 0.35f;

    UnitNetworker m_Unit = null!;
    SceneObject? m_Shape;
    Squash? m_Squash;
    UnitHitEffect? m_HitEffect;
    float m_PauseLeft;

    protected override void OnStart()
    {
        if (World.Options.Headless) return;
        m_Unit = Get<UnitNetworker>()!;
        m_HitEffect = new UnitHitEffect(m_Unit);
        m_Shape = Object.GetBelow<Animator>(includeInactive: true) is { } animator ? animator.Object : Object.GetBelow<MeshRenderer>()?.Object;
        if (m_Shape != null) m_Squash = new Squash(m_Shape);
        m_Unit.OnDamaged += Feel;
    }

    protected override void OnUpdate()
    {
        float seconds = World.Clock.Delta;
        m_HitEffect?.Update(seconds);
        if (m_PauseLeft > 0 && ((m_PauseLeft -= seconds) <= 0 || IsStriking)) SetPause(0);
        m_Squash?.Update(seconds);
    }

    protected override void OnDestroyed()
    {
        if ((object?)m_Unit != null) m_Unit.OnDamaged -= Feel;
    }

    void Feel(int damage, UnitNetworker? attacker, EDamageSource source)
    {
        if (m_Unit.Shield > 0) SFXManager.CreateSFX(new SoundEvent(EFmodEvent.PawBrawl_Player_Hit_Shielded), m_Unit.Object.Position, hero: m_Unit.Hero);
        else if (IsMine(m_Unit) && m_Unit.Life > 0) SFXManager.CreateSFX(new SoundEvent(EFmodEvent.PawBrawl_Player_OwnHit));
        m_HitEffect?.PlayHitAnim();
        m_Squash?.Hit(c_Squash);
        m_Unit.Animation.ShowTrigger("Hit");
        float pause = m_Unit.Life > 0 ? c_Pause : c_PauseOfKnockOut;
        Pause(pause);
        if (attacker != null) attacker.Get<HitFeedback>()?.Pause(pause);
        if (Visuals.Current.MainCamera is { } camera && (IsMine(m_Unit) || IsMine(attacker)))
            camera.Object.GetOrAdd<ImpulseSource>().Generate(IsMine(m_Unit) ? c_Shake * 2 : c_Shake);
    }

    static bool IsMine(UnitNetworker? unit) => unit is VoduzNetworker { IsLocalPlayer: true };

    /// <summary>Whose own blow is on its way goes on: it would land later on programs with a picture than on those without. Somebody may hit in the frame in which he comes.</summary>
    bool IsStriking => m_Unit is { BattleAnimationEventListener.IsStriking: true };

    void Pause(float seconds)
    {
        if (!IsStriking) SetPause(seconds);
    }

    void SetPause(float seconds)
    {
        m_PauseLeft = seconds;
        if (m_Shape != null && m_Shape.Get<Animator>() is { } animator) animator.Enabled = seconds <= 0;
    }
}
