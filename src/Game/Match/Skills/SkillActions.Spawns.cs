using System.Numerics;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Skills;

public static partial class SkillActions
{
    extension(SSSpawnAction action)
    {
        /// <summary>For the host.</summary>
        /// <param name="from">The distance counts from here, in the owner's direction.</param>
        /// <param name="target">Whom its spells look at; without one they reach whoever stands there.</param>
        /// <param name="atOnce">Its spells act now instead of in the next frame, when a push has carried away whom they are meant for.</param>
        public void Spawn(UnitNetworker owner, Vector3 from, EntityNetworker? target, bool foundTargets, EDamageSource source, bool atOnce = false)
        {
            if (action.OnlyWhenNoTargetsFound && foundTargets) return;
            var direction = Vector3.Transform(owner.Object.Forward, Angles.ToRotation(0, action.Rotation, 0));
            var point = Cast.OntoSurface(from + direction * action.ForwardDistance, AWMask.FlyOver);
            foreach (var unit in action.SpawnUnit) UnitSpecialManager.SpawnUnit(owner, unit, point, null);
            foreach (var spell in action.SpawnSpell)
                if (SkillSystemManager.ActionSpell(source, spell, point, owner, target, 0) is { } cast && atOnce) cast.Act();
            foreach (var shot in action.ShotProjectile)
                if (shot.Value != EProjectile.None) SkillSystemManager.ActionProjectile(shot, owner, point, source);
        }
    }
}
