using PawBrawl.Netplay.Replication;

namespace PawBrawl.Netplay;

/// <summary>A list of at most so many entries inside the networked state of a component. Only the state authority changes it.</summary>
public readonly struct NetworkList<T>(NetworkBehaviour owner, string property, int at, int cap, int entryWords)
{
    /// <summary>Never more than fit, whatever another player of a shared session has sent.</summary>
    public int Count => Math.Clamp(owner.__Get(at, property), 0, cap);
    public int Capacity => cap;

    public T this[int index]
    {
        get => EntryForm<T>.Read(owner.__Get(Place(index), entryWords, property));
        set => Write(Place(index), value);
    }

    /// <summary>False, and logged, when the list is full.</summary>
    public bool Add(T value)
    {
        int count = Count;
        if (count >= cap)
        {
            if (owner.HasStateAuthority) Engine.Log.Error($"{property} holds {cap} entries at most", owner);
            return false;
        }
        Write(at + 1 + count * entryWords, value);
        owner.__Set(at, count + 1, property);
        return true;
    }

    public void RemoveAt(int index)
    {
        int last = Count - 1;
        Place(index);
        for (int i = index; i < last; i++) this[i] = this[i + 1];
        this[last] = default!;
        owner.__Set(at, last, property);
    }

    public void Clear() => owner.__Set(at, stackalloc int[1 + Count * entryWords], property);

    public Enumerator GetEnumerator() => new(this);

    int Place(int index)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(index);
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual(index, Count);
        return at + 1 + index * entryWords;
    }

    void Write(int place, T value)
    {
        Span<int> words = stackalloc int[entryWords];
        EntryForm<T>.Write(value, words);
        owner.__Set(place, words, property);
    }

    public struct Enumerator(NetworkList<T> list)
    {
        int m_Index = -1;
        public readonly T Current => list[m_Index];
        public bool MoveNext() => ++m_Index < list.Count;
    }
}
