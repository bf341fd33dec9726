using System.Numerics;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Skills.Spells;

/// <summary>How a spell is cast.</summary>
public static class Casts
{
    extension(SSSpell spell)
    {
        /// <summary>Comes first, and before the next frame.</summary>
        public void SetOwner(UnitNetworker owner, EDamageSource source)
        {
            spell.Object.Rotation = owner.Object.Rotation;
            spell.Running = new SpellCast(spell, owner, source);
        }

        /// <param name="seconds">On top of its own delay.</param>
        public void SetDelay(float seconds) => ((SpellCast)spell.Running!).SetDelay(seconds);

        /// <summary>Now it only looks at that one.</summary>
        public void SetTarget(EntityNetworker? target) => ((SpellCast)spell.Running!).SetTarget(target);

        /// <summary>A copy of this template at its place. Without an owner it is only looked at.</summary>
        internal SSSpell Launch(ESpell kind, Vector3 origin)
        {
            var copy = ReusedCopies.Take(spell.Object, origin, Quaternion.Identity).Get<SSSpell>()!;
            (copy.Template, copy.Kind) = (spell, kind);
            return copy;
        }
    }
}
