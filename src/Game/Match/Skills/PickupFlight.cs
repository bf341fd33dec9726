using System.Numerics;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Skills;

/// <summary>What is collected goes to who took it.</summary>
public static class PickupFlight
{
    extension(VFXManager)
    {
        /// <summary>Something to collect flies to who took it, and the effect shows there. On this peer, unless it would lead to somebody hidden.</summary>
        public static void MoveToEffect(EPickup pickup, ENetworkVFX fx, Vector3 from, TQNetworker to, SoundEvent arrival = default)
        {
            if (World.Options.Headless || to == null || to is UnitNetworker { UnitHider.IsFullyHidden: true } || PawBrawlRessourcesHelper.LoadItemModel(pickup).Live()?.Copy() is not { } model) return;
            model.Position = from;
            if (model.Get<PickupEffect>() is { } flight) flight.MoveTo(to.Object, Arrive);
            else Arrive();

            void Arrive()
            {
                model.Destroy();
                if (to == null) return;
                VFXManager.CreateFX(fx, to.Object.Position, to.Object);
                SFXManager.CreateSFX(arrival, to.Object.Position, hero: to is UnitNetworker unit ? unit.Hero : null);
            }
        }
    }
}
