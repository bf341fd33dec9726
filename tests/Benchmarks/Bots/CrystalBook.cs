using PawBrawl.Data.Creatures;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Skills.Pickups;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Benchmarks.Bots;

/// <summary>Counts all crystals of a match in each frame: they stand in deposits, lie on the ground or are carried. A deposit's return makes new ones, a bounty for a knock-out, and in crunch time what is spilled.</summary>
sealed class CrystalBook
{
    readonly Dictionary<CrystalBaseNetworker, int> m_Deposits = [];
    readonly Dictionary<ItemNetworker, int> m_Items = [];
    readonly Dictionary<UnitNetworker, int> m_Carried = [];
    readonly HashSet<VoduzNetworker> m_Known = [];
    readonly HashSet<VoduzNetworker> m_Wrong = [];
    int m_All = -1, m_Bounties;

    public int Mined { get; private set; }

    /// <summary>Knocked or stolen out of somebody's hands.</summary>
    public int Lost { get; private set; }
    public int Collected { get; private set; }

    /// <summary>Nobody picked them up in time.</summary>
    public int Vanished { get; private set; }

    /// <summary>What came from nowhere or went nowhere, and what a seat counts otherwise than its avatar carries.</summary>
    public List<string> Faults { get; } = [];

    public void Look()
    {
        int made = CountDeposits() + CountNewItems(out int tens), gone = CountItems();
        CountUnits();
        int all = m_Deposits.Values.Sum() + m_Items.Values.Sum() + m_Carried.Values.Sum();
        int more = all - (m_All + made - gone + Bounties());
        if (more > 0 && GameplayEventsManager.Instance is { IsCrunchTimeEnabled: true }) more = 0;
        // A falling star brings ten new ones; tens are also spilled.
        if (m_All >= 0 && more != 0 && (more % 10 != 0 || more < 0 || more > 10 * tens)) Faults.Add($"{more:+0;-0} crystals at {NetworkTimer.Instance!.Time} s left");
        m_All = all;
        CheckSeats();
    }

    /// <summary>Paid since the last frame. Two may fall at once, and each pays something else.</summary>
    int Bounties()
    {
        foreach (var avatar in VoduzNetworker.Players)
        {
            if (!m_Known.Add(avatar)) continue;
            avatar.OnKill += (_, unit, _) => Pay(unit);
            avatar.OnBuddyKill += (_, _, unit, _) => Pay(unit);

            void Pay(EUnitType unit)
            {
                if (unit == EUnitType.Avatar) m_Bounties += avatar.Bounty;
            }
        }
        int paid = m_Bounties;
        m_Bounties = 0;
        return paid;
    }

    /// <summary>Each seat says what its avatar and its buddies carry.</summary>
    void CheckSeats()
    {
        foreach (var avatar in VoduzNetworker.Players)
        {
            int carried = 0;
            foreach (var (unit, crystals) in m_Carried)
                if (unit.VoduzMaster == avatar) carried += crystals;
            if (avatar.NetworkPlayerStatus is { } seat && seat.GetTotalCrystal() != carried && m_Wrong.Add(avatar))
                Faults.Add($"a seat says {seat.GetTotalCrystal()} where {carried} crystals are carried, {NetworkTimer.Instance!.Time} s left");
        }
    }

    int CountDeposits()
    {
        int made = 0;
        foreach (var deposit in CrystalBaseNetworker.Instances)
        {
            int before = m_Deposits.GetValueOrDefault(deposit);
            // It returns full, and a shot may meet it in that very frame.
            int returned = deposit.Capacity > before ? deposit.FullCapacity - before : 0;
            made += returned;
            Mined += before + returned - deposit.Capacity;
            m_Deposits[deposit] = deposit.Capacity;
        }
        return made;
    }

    /// <summary>Those on a power-up's place are new, all others come from somewhere.</summary>
    int CountNewItems(out int tens)
    {
        int made = tens = 0;
        foreach (var item in TQNetworker.GetInstances<ItemNetworker>())
        {
            if (PickupManager.GetCrystalPickupQuantity(item.Item) is not (> 0 and var worth) || !m_Items.TryAdd(item, worth)) continue;
            if (item.DispatcherItem) made += worth;
            else if (worth == 10) tens++;
        }
        return made;
    }

    int CountItems()
    {
        int gone = 0;
        foreach (var (item, worth) in m_Items.Where(item => !item.Key.InNetworkPipeline).ToArray())
        {
            if (item.IsCollected) Collected += worth;
            else gone += worth;
            m_Items.Remove(item);
        }
        Vanished += gone;
        return gone;
    }

    void CountUnits()
    {
        var units = EntityNetworker.Instances.OfType<UnitNetworker>().ToHashSet();
        foreach (var unit in m_Carried.Keys.Where(unit => !units.Contains(unit)).ToArray()) m_Carried.Remove(unit);
        foreach (var unit in units)
        {
            Lost += Math.Max(0, m_Carried.GetValueOrDefault(unit) - unit.CrystalCount);
            m_Carried[unit] = unit.CrystalCount;
        }
    }
}
