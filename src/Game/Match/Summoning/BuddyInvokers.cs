using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Summoning;

/// <summary>On the host: the three invokers of an avatar.</summary>
sealed class BuddyInvokers(VoduzNetworker avatar) : TQObject, ISummoner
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

    public bool Ask(EUnitType unit, BuddySlot buddy, EBuddyInvokerInput input, Vector3 pos, Action? onSuccessed, Action? onCancelled)
    {
        if (!m_Invokers.TryGetValue(unit, out var invoker)) return false;
        invoker.FireInput(input, buddy, pos, onSuccessed, onCancelled);
        return true;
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

public static class BuddyInvokersNames
{
    static readonly Dictionary<EUnitType, BuddyInvoker> s_None = [];

    extension(VoduzNetworker avatar)
    {
        /// <summary>Only on the host.</summary>
        public IReadOnlyDictionary<EUnitType, BuddyInvoker> BuddyInvokers => (avatar.Buddies.Summoner as BuddyInvokers)?.All ?? s_None;

        /// <summary>For the host, once it is spawned.</summary>
        public void SetBuddyTeams(Dictionary<EUnitType, BuddySlot> team)
        {
            var invokers = avatar.Buddies.Summoner as BuddyInvokers ?? avatar.AddAbility(new BuddyInvokers(avatar));
            invokers.SetTeam(team);
            avatar.Buddies.SetTeam(team, invokers);
        }

        /// <summary>For the host.</summary>
        public void RecallAllBuddies()
        {
            foreach (var invoker in avatar.BuddyInvokers.Values) invoker.InstantRecall();
        }
    }
}
