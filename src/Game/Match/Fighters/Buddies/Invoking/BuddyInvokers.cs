using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Scoring;

namespace PawBrawl.Match.Fighters.Buddies.Invoking;

/// <summary>On the host: the three invokers of an avatar.</summary>
sealed class BuddyInvokers : TQObject
{
    readonly Dictionary<EUnitType, BuddyInvoker> m_Invokers = [];

    public BuddyInvokers(VoduzNetworker avatar, IReadOnlyDictionary<EUnitType, BuddySlot> team)
    {
        foreach (var (unit, slot) in team)
        {
            var invoker = m_Invokers[unit] = new BuddyInvoker(slot, avatar, unit);
            invoker.OnViewChange += view => avatar.SetBuddyInvokerView(unit, view);
        }
    }

    public IReadOnlyDictionary<EUnitType, BuddyInvoker> All => m_Invokers;

    public override void Update()
    {
        base.Update();
        if (GameplayEventsManager.Instance.Live() is { IsGameOver: true }) return;
        foreach (var invoker in m_Invokers.Values) invoker.FireUpdate(World.Clock.Delta);
    }

    /// <summary>Nobody stays behind without a master.</summary>
    public override void Shutdown()
    {
        base.Shutdown();
        foreach (var invoker in m_Invokers.Values) invoker.ReturnAllInDeckFromKO();
    }
}
