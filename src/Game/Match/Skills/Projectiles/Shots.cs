using System.Numerics;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Skills.Projectiles;

/// <summary>How a shot is let go: its kind, then its target, then its owner, all before the next frame.</summary>
public static class Shots
{
    extension(SSProjectile shot)
    {
        /// <param name="number">By which the host tells of its hits.</param>
        public void Setup(EProjectile projectile, EDamageSource source, int number) => shot.Running = new Flight(shot, projectile, source, number);

        public void SetTarget(Vector3 position) => shot.Flight.SetTarget(position);
        public void SetTarget(EntityNetworker? entity) => shot.Flight.SetTarget(entity);
        public void SetOwner(UnitNetworker? owner) => shot.Flight.SetOwner(owner);

        /// <summary>A copy of this template at its start.</summary>
        internal SSProjectile Launch(Vector3 origin, EProjectile projectile, EDamageSource source, int number)
        {
            var copy = ReusedCopies.Take(shot.Object, origin, Quaternion.Identity).Get<SSProjectile>()!;
            copy.Template = shot;
            copy.Setup(projectile, source, number);
            return copy;
        }

        internal Flight Flight => (Flight)shot.Running!;
    }
}
