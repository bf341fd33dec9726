using System.Numerics;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Skills.Projectiles;

/// <summary>What comes along with a shot: the rest of its volley, what it leaves behind, a mark where it will land.</summary>
sealed partial class Flight
{
    const float c_ShortestPause = 0.1f, c_FanReach = 30, c_FanWithoutGround = 10;

    SceneObject? m_TargetFX;
    float m_InvocationProgress = -1;
    int m_CloneNumber = 1, m_ClonedCount;

    /// <summary>Some shots of a volley do less than the first.</summary>
    static bool IsLimited(SSProjectile data, SSEffect effect, int ofVolley)
    {
        foreach (var limit in data.ShotMultiple.EffectLimit)
            if (limit.AbordedEffectName == effect.Name && (limit.ShotNumber == ofVolley || limit.AndNextProjectiles && ofVolley > limit.ShotNumber)) return true;
        return false;
    }

    void FireVolley()
    {
        var volley = data.ShotMultiple;
        if (volley.ShotCount < 2) return;
        if (projectile == EProjectile.None)
        {
            TQLog.Error("Multishot can't run before SSProjectile Setup");
            return;
        }
        if (volley.Mode == ESShotMultipleMode.Riffle)
        {
            for (int i = 1; i < volley.ShotCount; i++) CoroutineManager.Delay(i * Math.Max(volley.Value, c_ShortestPause), FireNext);
            return;
        }
        int count = volley.ShotCount | 1; // one goes straight
        for (int number = 2; number <= count; number++) FireBeside(number, volley.Value / (count - 1));
    }

    /// <summary>The first may have landed by now.</summary>
    void FireNext()
    {
        var shot = Another();
        if (m_Target != null) shot.SetTarget(m_TargetNetworker);
        else shot.SetTarget(m_TargetPos);
        shot.SetOwner(m_Owner);
    }

    /// <summary>Even ones to the one side, odd ones to the other.</summary>
    void FireBeside(int number, float step)
    {
        var way = Matht.RotateDegXZ(m_TargetPos - m_OriginalOrigin, number / 2 * (number % 2 == 0 ? step : -step)) with { Y = m_TargetPos.Y - m_OriginalOrigin.Y };
        var end = m_OriginalOrigin + c_FanWithoutGround * way;
        var shot = Another();
        shot.SetTarget(Cast.Ray(m_OriginalOrigin, way, c_FanReach, AWMask.FlyOver, out var hit) ? hit.Point : FromAbove(end, AWMask.FlyOver) ?? end);
        shot.SetOwner(m_Owner);
    }

    Flight Another()
    {
        var template = data.Template.Live() ?? PawBrawlRessourcesHelper.LoadProjectile(projectile);
        var shot = template!.Launch(m_OriginalOrigin, projectile, source, number).Flight;
        shot.m_CloneNumber = ++m_ClonedCount + 1;
        return shot;
    }

    void Invoke(float ratio)
    {
        foreach (var invocation in data.Invocations)
            if (invocation.SpawnTime > m_InvocationProgress && invocation.SpawnTime < ratio) Leave(invocation);
        m_InvocationProgress = ratio;
    }

    void Leave(SSProjectileInvocation invocation)
    {
        var position = invocation.Position.GetPosition(data.Object, m_Target, m_Origin, m_TargetPos);
        CoroutineManager.Delay(invocation.LaunchDelay, () => PutDown(invocation, position));
    }

    /// <summary>The host tells the others of the spell.</summary>
    void PutDown(SSProjectileInvocation invocation, Vector3 position)
    {
        if (m_Owner == null || !m_Owner.HasStateAuthority) return;
        if (invocation.Spell.Value != ESpell.None) SkillSystemManager.ActionSpell(source, invocation.Spell, position, m_Owner, null, 0);
        if (invocation.UnitSpecial.Value != ESpecialUnit.None) UnitSpecialManager.SpawnUnit(m_Owner, invocation.UnitSpecial, position, null);
    }

    void ShowOnTarget(float was, float now)
    {
        var mark = data.FXOnTarget;
        if (m_TargetFX == null && Crosses(mark.StartTime)) CreateTargetFX();
        if (m_TargetFX != null && Crosses(mark.LifeTime)) m_TargetFX.Destroy();

        bool Crosses(float moment) => moment > 0 && was < moment && now >= moment;
    }

    void CreateTargetFX()
    {
        var mark = data.FXOnTarget;
        if (mark.FXPrefab == null || World.Options.Headless) return;
        if (mark.Parented && m_Target != null) m_TargetFX = mark.FXPrefab.Copy(m_Target);
        else m_TargetFX = mark.FXPrefab.Copy(m_TargetPos, mark.Forwarded ? Angles.Facing((m_TargetPos - m_Origin).NoY()) : Quaternion.Identity);
        SkillLook.ShowSide(m_TargetFX, m_Owner!.Team);
    }
}
