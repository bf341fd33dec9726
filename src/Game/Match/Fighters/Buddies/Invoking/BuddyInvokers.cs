using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Match.Units;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Fighters.Buddies.Invoking;

/// <summary>On the host: the three invokers of an avatar.</summary>
sealed class BuddyInvokers(VoduzNetworker avatar) : TQObject
{
    readonly Dictionary<EUnitType, BuddyInvoker> m_Invokers = [];

    public IReadOnlyDictionary<EUnitType, BuddyInvoker> All => m_Invokers;

    /// <summary>Whoever is in the field for the former team goes.</summary>
    public void SetTeam(IReadOnlyDictionary<EUnitType, BuddySlot> team)
    {
        ReturnAll();
        m_Invokers.Clear();
        foreach (var (unit, slot) in team)
        {
            var invoker = m_Invokers[unit] = new BuddyInvoker(slot, avatar, unit);
            invoker.OnViewChange += view => avatar.SetBuddyInvokerView(unit, view);
            invoker.ChangeView(EBuddyInvokerUIState.Invocation);
        }
    }

    public override void Update()
    {
        base.Update();
        if (MatchCourse.IsDecided) return;
        foreach (var invoker in m_Invokers.Values) invoker.FireUpdate(World.Clock.Delta);
    }

    /// <summary>Nobody stays behind without a master.</summary>
    public override void Shutdown()
    {
        base.Shutdown();
        ReturnAll();
    }

    void ReturnAll()
    {
        foreach (var invoker in m_Invokers.Values) invoker.ReturnAllInDeckFromKO();
    }
}
