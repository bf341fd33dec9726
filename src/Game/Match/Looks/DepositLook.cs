using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Cameras;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Skills;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Looks;

/// <summary>A deposit gives way to each blow, crystals fly from it to who struck, and its end shakes the ground around.</summary>
public sealed class DepositLook : TQBehaviour
{
    const int c_Pieces = 3;
    const float c_Apart = 0.09f, c_Squash = 0.14f, c_Width = 0.7f, c_Height = 0.9f, c_Quake = 1.2f, c_QuakeReach = 16;

    static readonly SoundEvent s_Ring = new(EFmodEvent.PawBrawl_Pickup_CrystalCollect);

    Squash m_Squash = null!;

    void Shake() => m_Squash.Hit(c_Squash);

    void Chip(UnitNetworker collector)
    {
        if (World.Options.Headless) return;
        for (int i = 0; i < c_Pieces; i++)
        {
            var from = Object.Position + new Vector3(Lehmer.FloatValue - 0.5f, 0, Lehmer.FloatValue - 0.5f) * c_Width + Vector3.UnitY * c_Height;
            CoroutineManager.Delay(i * c_Apart, () => VFXManager.MoveToEffect(EPickup.Crystal, ENetworkVFX.CrystalCollect, from, collector, s_Ring), this);
        }
    }

    void Quake()
    {
        if (World.Options.Headless || !VoduzNetworker.IsMainPlayerSet || Visuals.Current.MainCamera is not { } camera) return;
        float share = Vector3.Distance(VoduzNetworker.MainPlayer.Object.Position, Object.Position) / c_QuakeReach;
        if (share < 1) camera.Object.GetOrAdd<ImpulseSource>().Generate(c_Quake * (1 - share));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Squash = new Squash(Object);
        if (Object.GetAbove<CrystalBaseNetworker>() is not { } deposit) return;
        deposit.OnShrunk += Shake;
        deposit.OnHarvested += Chip;
        deposit.OnBurst += Quake;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        m_Squash.Update(World.Clock.Delta);
    }
}
