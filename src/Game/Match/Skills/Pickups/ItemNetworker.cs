using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Graphics;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Skills.Pickups;

/// <summary>
/// Something to collect. It flies from where it was dropped to its place, the same way on every peer, and after its spawn
/// costs the line nothing. The host gives it to the nearest avatar, or takes it away in time.
/// </summary>
public sealed partial class ItemNetworker : EntityNetworker
{
    const float c_DelayBeforeCollect = 2, c_DelayBeforeCollectDispatched = 0.5f, c_PickingDistance = 2.5f;

    /// <summary>Units a second upwards, at the start and at the rebound, and what pulls it down.</summary>
    const float c_Throw = 8, c_Rebound = 2, c_Gravity = 9.81f;
    const float c_FlashSpeed = 12, c_Hovers = 0.06f, c_HoverSpeed = 2.4f, c_TurnSpeed = 70;

    /// <summary>Seconds. Who hears of it later than that has joined later.</summary>
    const float c_LatestNews = 1;

    SSPickup? m_Pickup;
    SceneObject? m_Model;
    MeshRenderer? m_Visual;
    Vector3 m_From;
    float m_FlightTime, m_Missed;
    bool m_IsLanded, m_IsFlashing;

    /// <summary>These are set with the spawn and never changed.</summary>
    [Networked] public partial EPickup Item { get; set; }
    [Networked] public partial bool DispatcherItem { get; set; }
    [Networked] public partial Vector3 Landing { get; set; }
    [Networked] public partial int DroppedAt { get; set; }

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_CollectPickup(PlayerRef collecter);

    public override EPBType PBType => EPBType.Item;

    /// <summary>Somebody took it; otherwise it has vanished.</summary>
    public bool IsCollected { get; private set; }

    public float GetDelayBeforeCollect() => DispatcherItem ? c_DelayBeforeCollectDispatched : c_DelayBeforeCollect;

    /// <summary>Seconds since it was dropped, also for who came later.</summary>
    float Age => (float)GetLifeTime() + m_Missed;

    bool Vanishes => !DispatcherItem && m_Pickup is { LifeTime.Activated: true } && !PickupManager.NoDespawn;

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        m_From = Object.Position;
        m_FlightTime = (c_Throw + MathF.Sqrt(Math.Max(0, c_Throw * c_Throw + 2 * c_Gravity * (m_From.Y - Landing.Y)))) / c_Gravity;
        if ((Runner!.Tick - DroppedAt) * Runner.DeltaTime is var late and > c_LatestNews) m_Missed = late;
        m_IsLanded = DispatcherItem || Age > m_FlightTime + 1;
        if (m_IsLanded) Object.Position = Landing;
        m_Pickup = PawBrawlRessourcesHelper.LoadPickup(Item);
        if (m_Pickup == null || World.Options.Headless) return;
        m_Model = PickupPools.Take(Item, Object);
        m_Visual = m_Model.Live()?.GetBelow<MeshRenderer>();
        Object.Find("FloorCircle")?.SetActive(!DispatcherItem);
        if (!DispatcherItem && m_Missed == 0) SFXManager.CreateSFX(m_From, m_Pickup.SpawnSFX);
    }

    protected override void SpawnedRemote()
    {
        base.SpawnedRemote();
        Team = EPawBrawlTeam.Neutral;
    }

    /// <summary>Every peer sees by itself that its time was over.</summary>
    protected override void DespawnedCommon()
    {
        base.DespawnedCommon();
        if (!IsCollected && Vanishes && Age > m_Pickup!.LifeTime.LifeTime - c_LatestNews) VFXManager.CreateFX(ENetworkVFX.PuffSmoke, Object.Position);
        if (m_Model.Live() is not { } model) return;
        if (m_IsFlashing) m_Visual!.Material.SetFloat("_EnableFlash", 0);
        PickupPools.Return(Item, model);
        m_Model = null;
    }

    protected override void UpdateCommon()
    {
        base.UpdateCommon();
        if (!m_IsLanded) Fly(Age);
        if (m_Model != null) Show();
    }

    protected override void UpdateRemote()
    {
        base.UpdateRemote();
        if (Vanishes && Age > m_Pickup!.LifeTime.LifeTime) Despawn();
        else if (Age >= GetDelayBeforeCollect() && GetCollecter() is { } collecter)
        {
            RPC_CollectPickup(new PlayerRef(collecter.GetPlayerRef()));
            Despawn();
        }
    }

    /// <summary>It hovers and turns, and flashes before it goes.</summary>
    void Show()
    {
        float time = Age;
        m_Model!.LocalPosition = new(0, c_Hovers * MathF.Sin(time * c_HoverSpeed), 0);
        m_Model.LocalAngles = new(0, time * c_TurnSpeed, 0);
        if (m_Visual == null || !Vanishes || time < m_Pickup!.LifeTime.FXApparitionTime) return;
        m_IsFlashing = true;
        m_Visual.Material.SetColor("_FlashColor", Color.White);
        m_Visual.Material.SetFloat("_EnableFlash", 0.4f - 0.4f * MathF.Cos((time - m_Pickup.LifeTime.FXApparitionTime) * c_FlashSpeed));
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

    void ReceiveCollectPickup(PlayerRef collecter)
    {
        IsCollected = true;
        if (VoduzNetworker.GetPlayerFromRef(collecter) is not { } avatar) return;
        PickupManager.CollectPickup(avatar, Item);
        VFXManager.MoveToEffect(Item, ENetworkVFX.ItemCollected, Object.Position, avatar);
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
