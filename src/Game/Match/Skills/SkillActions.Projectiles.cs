using System.Numerics;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Skills.Projectiles;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Skills;

public static partial class SkillActions
{
    const float c_FarthestTarget = 200;

    /// <summary>Where a shot leaves who has no weapon.</summary>
    static readonly Vector3 s_FromBody = new(0, 0.5f, 0.3f);

    extension(SkillSystemManager)
    {
        /// <param name="target">None shoots straight ahead.</param>
        public static void ActionProjectile(EProjectile projectile, UnitNetworker? shooter, EntityNetworker? target, EDamageSource source)
        {
            if (shooter == null || target != null && Vector3.Distance(shooter.Object.Position, target.Object.Position) > c_FarthestTarget) return;
            int shot = Flight.NextNumber();
            if (shooter.HasStateAuthority) SSSkillNetworkManager.Instance.Live()?.RPC_CreateProjectile(shot, projectile, shooter.UID, target != null ? target.UID : "", source);
            SkillSystemManager.CreateProjectile(shot, projectile, shooter, target, source);
        }

        /// <summary>At a place instead of somebody.</summary>
        public static void ActionProjectile(EProjectile projectile, UnitNetworker? shooter, Vector3 aim, EDamageSource source)
        {
            if (shooter == null) return;
            int shot = Flight.NextNumber();
            if (shooter.HasStateAuthority) SSSkillNetworkManager.Instance.Live()?.RPC_CreateProjectileAt(shot, projectile, shooter.UID, aim, source);
            SkillSystemManager.CreateProjectile(shot, projectile, shooter, aim, source);
        }

        /// <summary>On this peer alone.</summary>
        /// <param name="number">By which the host tells of its hits.</param>
        public static void CreateProjectile(int number, EProjectile projectile, UnitNetworker? shooter, EntityNetworker? target, EDamageSource source)
        {
            if (shooter == null || !shooter.EnabledInHierarchy || PawBrawlRessourcesHelper.LoadProjectile(projectile) is not { } template) return;
            var origin = SkillSystemManager.GetProjectileOrigin(template, shooter, target != null ? target.Object.Position : null);
            var shot = template.Launch(origin, projectile, source, number);
            if (target != null) shot.SetTarget(target);
            else shot.SetTarget(AimAhead(origin, shooter.Object.Forward, template.GetRange()));
            shot.SetOwner(shooter);
        }

        public static void CreateProjectile(int number, EProjectile projectile, UnitNetworker? shooter, Vector3 aim, EDamageSource source)
        {
            if (shooter == null || !shooter.EnabledInHierarchy || PawBrawlRessourcesHelper.LoadProjectile(projectile) is not { } template) return;
            var shot = template.Launch(SkillSystemManager.GetProjectileOrigin(template, shooter, aim), projectile, source, number);
            shot.SetTarget(aim);
            shot.SetOwner(shooter);
        }

        /// <summary>Beside its aim for what falls from the sky, else at the weapon or the body.</summary>
        public static Vector3 GetProjectileOrigin(SSProjectile template, UnitNetworker shooter, Vector3? aim) => (template.GetFromOffsetPosition(), aim, shooter) switch
        {
            ({ } offset, { } point, _) => point + offset,
            (null, _, VoduzNetworker avatar) => avatar.ShotOrigin,
            _ => shooter.Object.Position + s_FromBody,
        };
    }

    /// <summary>The first thing straight ahead, or the ground at the end of the reach.</summary>
    static Vector3 AimAhead(Vector3 origin, Vector3 forward, float range) =>
        Cast.Ray(origin, forward, range, AWMask.FlyOver, out var hit) ? hit.Point : Cast.OntoSurface(origin + forward * range, AWMask.FlyOver);
}
