namespace PawBrawl.Engine.Physics;

/// <summary>
/// Who is inside of whose trigger and who leans on whom, compared from step to step, so that an exit comes for every enter:
/// also when one side is switched off, destroyed, moved or made smaller.
/// </summary>
sealed class Touches(PhysicsWorld physics)
{
    readonly record struct Pair(Collider A, Collider B, bool IsContact) : IComparable<Pair>
    {
        public int CompareTo(Pair other) =>
            A.Id != other.A.Id ? A.Id.CompareTo(other.A.Id) : B.Id != other.B.Id ? B.Id.CompareTo(other.B.Id) : IsContact.CompareTo(other.IsContact);
    }

    readonly List<Collider> m_Found = [];
    readonly List<Pair> m_Exits = [], m_Enters = [];
    List<Pair> m_Now = [], m_Last = [];
    int m_Told;

    public bool Any => m_Now.Count > 0;

    /// <summary>Exits first, each in a fixed order. The hooks may switch colliders off meanwhile.</summary>
    public void Report()
    {
        (m_Now, m_Last) = (m_Last, m_Now);
        m_Now.Clear();
        CollectTriggers();
        CollectContacts();
        m_Now.Sort();
        RemoveDoubles();
        Collect(m_Exits, m_Last, without: m_Now);
        Collect(m_Enters, m_Now, without: m_Last);

        foreach (var pair in m_Exits) Tell(pair, entered: false);
        while (m_Told < m_Enters.Count)
        {
            var pair = m_Enters[m_Told++];
            if (m_Now.BinarySearch(pair) >= 0) Tell(pair, entered: true);
        }
        m_Enters.Clear();
        m_Told = 0;
    }

    /// <summary>Ends all touches of a collider at once, while its object can still be looked at.</summary>
    public void Leave(Collider gone)
    {
        List<Pair>? left = null;
        for (int i = m_Now.Count - 1; i >= 0; i--)
        {
            if (!ReferenceEquals(m_Now[i].A, gone) && !ReferenceEquals(m_Now[i].B, gone)) continue;
            if (IsTold(m_Now[i])) (left ??= []).Add(m_Now[i]);
            m_Now.RemoveAt(i);
        }
        for (int i = left?.Count - 1 ?? -1; i >= 0; i--) Tell(left![i], entered: false);
    }

    bool IsTold(Pair pair)
    {
        for (int i = m_Told; i < m_Enters.Count; i++)
            if (m_Enters[i].CompareTo(pair) == 0) return false;
        return true;
    }

    void CollectTriggers()
    {
        foreach (var trigger in physics.Colliders)
        {
            if (!trigger.IsTrigger) continue;
            m_Found.Clear();
            physics.FindInside(trigger, m_Found);
            foreach (var other in m_Found) Add(trigger, other, isContact: false);
        }
    }

    void CollectContacts()
    {
        foreach (var body in physics.Bodies)
        {
            if (body.Carried is not { } carried) continue;
            foreach (var contact in body.Jitter!.Contacts)
            {
                var other = ReferenceEquals(contact.Body1, body.Jitter) ? contact.Body2 : contact.Body1;
                if (other.Tag is Collider collider) Add(carried, collider, isContact: true);
            }
        }
    }

    void Add(Collider a, Collider b, bool isContact) => m_Now.Add(a.Id < b.Id ? new(a, b, isContact) : new(b, a, isContact));

    void RemoveDoubles()
    {
        int to = 0;
        for (int i = 0; i < m_Now.Count; i++)
            if (i == 0 || m_Now[i].CompareTo(m_Now[to - 1]) != 0) m_Now[to++] = m_Now[i];
        m_Now.RemoveRange(to, m_Now.Count - to);
    }

    /// <summary>What one list has and the other has not; both are in order.</summary>
    static void Collect(List<Pair> changes, List<Pair> from, List<Pair> without)
    {
        changes.Clear();
        int j = 0;
        foreach (var pair in from)
        {
            while (j < without.Count && without[j].CompareTo(pair) < 0) j++;
            if (j == without.Count || without[j].CompareTo(pair) != 0) changes.Add(pair);
        }
    }

    static void Tell(Pair pair, bool entered)
    {
        Tell(pair.A, pair.B, pair.IsContact, entered);
        Tell(pair.B, pair.A, pair.IsContact, entered);
    }

    /// <summary>The collider's own object hears, and the one whose body it belongs to.</summary>
    static void Tell(Collider collider, Collider other, bool isContact, bool entered)
    {
        var (own, owner) = (collider.Object, collider.Body.Live()?.Object);
        Tell(own, other, isContact, entered);
        if (owner != null && !ReferenceEquals(owner, own)) Tell(owner, other, isContact, entered);
    }

    static void Tell(SceneObject o, Collider other, bool isContact, bool entered)
    {
        for (int i = 0; i < o.Components.Count; i++)
            o.Components[i].Touch(other, isContact, entered);
    }
}
