using System.Numerics;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Skills.Spells;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Skills;

public static partial class SkillActions
{
    extension(SkillSystemManager)
    {
        /// <param name="target">The only one it looks at; without one it reaches whoever stands around it.</param>
        /// <param name="delay">Seconds.</param>
        public static SSSpell? ActionSpell(EDamageSource source, ESpell spell, Vector3 origin, UnitNetworker? attacker, EntityNetworker? target, float delay)
        {
            if (attacker == null) return null;
            if (attacker.HasStateAuthority) SSSkillNetworkManager.Instance.Live()?.RPC_CreateSpell(source, spell, origin, attacker.UID, target != null ? target.UID : "", delay);
            return SkillSystemManager.CreateSpell(source, spell, origin, attacker, target, delay);
        }

        /// <summary>On this peer alone.</summary>
        public static SSSpell? CreateSpell(EDamageSource source, ESpell spell, Vector3 origin, UnitNetworker? attacker, EntityNetworker? target, float delay)
        {
            if (attacker == null || !attacker.EnabledInHierarchy || PawBrawlRessourcesHelper.LoadSpell(spell.ToString()) is not { } template) return null;
            var cast = template.Launch(spell, origin);
            cast.SetOwner(attacker, source);
            cast.SetDelay(delay);
            cast.SetTarget(target);
            return cast;
        }
    }
}
