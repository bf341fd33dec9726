using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Graphics;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Effects;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Skills;
using PawBrawl.Match.Skills.Passives;
using PawBrawl.Match.Tools;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Arena;

/// <summary>
/// Something to collect. It flies from where it was dropped to its place, the same way on every peer. The host gives it to
/// the nearest avatar, or takes it away in time.
/// </summary>
public sealed partial class ItemNetworker : EntityNetworker
{
    const float c_DelayBeforeCollect = 2, c_PickingDistance = 2.5f;

    /// <summary>Units a second upwards, at the start and at the rebound, and what pulls it down.</summary>
    const float c_Throw = 8, c_Rebound = 2, c_Gravity = 9.81f;
    const float c_FlashSpeed = 12;

    SSPickup? m_Pickup;
    MeshRenderer? m_Visual;
    Vector3 m_From;
    float m_FlightTime;
    bool m_IsLanded;

    /// <summary>Both are set with the spawn and never changed.</summary>
    [Networked] public partial EPickup Item { get; set; }
    [Networked] public partial Vector3 Landing { get; set; }

    public override EPBType PBType => EPBType.Item;

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        m_From = Object.Position;
        m_FlightTime = (c_Throw + MathF.Sqrt(Math.Max(0, c_Throw * c_Throw + 2 * c_Gravity * (m_From.Y - Landing.Y)))) / c_Gravity;
        m_Pickup = PawBrawlRessourcesHelper.LoadPickup(Item);
        if (m_Pickup == null || World.Options.Headless) return;
        m_Visual = m_Pickup.FindModel().Live()?.Copy(Object).GetBelow<MeshRenderer>();
        SFXManager.CreateSFX(m_From, m_Pickup.SpawnSFX);
    }

    protected override void SpawnedRemote()
    {
        base.SpawnedRemote();
        Team = EPawBrawlTeam.Neutral;
    }

    protected override void UpdateCommon()
    {
        base.UpdateCommon();
        float time = (float)GetLifeTime();
        if (!m_IsLanded) Fly(time);
        if (m_Visual == null || m_Pickup is not { LifeTime: { Activated: true } life } || time < life.FXApparitionTime) return;
        m_Visual.Material.SetColor("_FlashColor", Color.White);
        m_Visual.Material.SetFloat("_EnableFlash", 0.4f - 0.4f * MathF.Cos((time - life.FXApparitionTime) * c_FlashSpeed));
    }

    protected override void UpdateRemote()
    {
        base.UpdateRemote();
        if (m_Pickup is { LifeTime: { Activated: true } life } && GetLifeTime() > life.LifeTime)
        {
            FXNetworkManager.Instance.Live()?.RPC_CreateFX(ENetworkVFX.PuffSmoke, Object.Position, 1);
            Despawn();
        }
        else if (GetLifeTime() >= c_DelayBeforeCollect && GetCollecter() is { } collecter)
        {
            collecter.RPC_CollectPickup(Item);
            FXNetworkManager.Instance.Live()?.RPC_MoveToEffect(Item, ENetworkVFX.ItemCollected, Object.Position, collecter.UID);
            Despawn();
        }
    }

    void Fly(float time)
    {
        float rebound = time - m_FlightTime;
        m_IsLanded = rebound >= 2 * c_Rebound / c_Gravity;
        if (m_IsLanded)
        {
            Object.Position = Landing;
            if (m_Pickup != null) SFXManager.CreateSFX(Landing, m_Pickup.OnLandedSFX);
        }
        else if (rebound >= 0) Object.Position = Landing with { Y = Landing.Y + Height(c_Rebound, rebound) };
        else Object.Position = Vector3.Lerp(m_From, Landing, time / m_FlightTime) with { Y = m_From.Y + Height(c_Throw, time) };
    }

    static float Height(float speed, float time) => (speed - c_Gravity / 2 * time) * time;

    VoduzNetworker? GetCollecter()
    {
        VoduzNetworker? nearest = null;
        float least = float.PositiveInfinity;
        for (int i = 0; i < VoduzNetworker.Players.Count; i++) // in each frame: a foreach would allocate
        {
            var avatar = VoduzNetworker.Players[i];
            if (avatar.Killed || !avatar.IsActiveForGameplay) continue;
            float distance = Vector3.Distance(avatar.Object.Position, Object.Position);
            if (distance < least && distance <= avatar.UnitProperties.GetProperty(EUnitProperty.PickingRadius, c_PickingDistance)) (nearest, least) = (avatar, distance);
        }
        return nearest;
    }
}
