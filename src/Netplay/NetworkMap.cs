using PawBrawl.Netplay.Replication;

namespace PawBrawl.Netplay;

/// <summary>
/// A table of at most so many entries inside the networked state of a component, in the order in which the keys came.
/// Only the state authority changes it. Text keys are cut to their capacity, also when asked for.
/// </summary>
public readonly struct NetworkMap<TKey, TValue>(NetworkBehaviour owner, string property, int at, int cap, int keyWords, int valueWords)
    where TKey : notnull
{
    /// <summary>Never more than fit, whatever another player of a shared session has sent.</summary>
    public int Count => Math.Clamp(owner.__Get(at, property), 0, cap);
    public int Capacity => cap;

    public TValue this[TKey key]
    {
        get => TryGet(key, out var value) ? value : throw new KeyNotFoundException($"{property} has no entry {key}");
        set => Set(key, value);
    }

    public bool Contains(TKey key) => Find(key) >= 0;

    public bool TryGet(TKey key, out TValue value)
    {
        int index = Find(key);
        value = index < 0 ? default! : ValueAt(index);
        return index >= 0;
    }

    /// <summary>False, and logged, when a new key finds the map full.</summary>
    public bool Set(TKey key, TValue value)
    {
        int index = Find(key);
        if (index < 0)
        {
            index = Count;
            if (index >= cap)
            {
                if (owner.HasStateAuthority) Engine.Log.Error($"{property} holds {cap} entries at most", owner);
                return false;
            }
            Span<int> keyForm = stackalloc int[keyWords];
            EntryForm<TKey>.Write(key, keyForm);
            owner.__Set(Place(index), keyForm, property);
            owner.__Set(at, index + 1, property);
        }
        Span<int> words = stackalloc int[valueWords];
        EntryForm<TValue>.Write(value, words);
        owner.__Set(Place(index) + keyWords, words, property);
        return true;
    }

    public bool Remove(TKey key)
    {
        int index = Find(key);
        if (index < 0) return false;
        int entry = keyWords + valueWords, last = Count - 1;
        Span<int> moved = stackalloc int[(last - index + 1) * entry];
        owner.__Get(Place(index + 1), (last - index) * entry, property).CopyTo(moved);
        owner.__Set(Place(index), moved, property);
        owner.__Set(at, last, property);
        return true;
    }

    public void Clear() => owner.__Set(at, stackalloc int[1 + Count * (keyWords + valueWords)], property);

    public Enumerator GetEnumerator() => new(this);

    int Place(int index) => at + 1 + index * (keyWords + valueWords);

    TKey KeyAt(int index) => EntryForm<TKey>.Read(owner.__Get(Place(index), keyWords, property));

    TValue ValueAt(int index) => EntryForm<TValue>.Read(owner.__Get(Place(index) + keyWords, valueWords, property));

    int Find(TKey key)
    {
        Span<int> wanted = stackalloc int[keyWords];
        EntryForm<TKey>.Write(key, wanted);
        for (int i = 0, count = Count; i < count; i++)
            if (owner.__Get(Place(i), keyWords, property).SequenceEqual(wanted)) return i;
        return -1;
    }

    public struct Enumerator(NetworkMap<TKey, TValue> map)
    {
        int m_Index = -1;

        public readonly KeyValuePair<TKey, TValue> Current => new(map.KeyAt(m_Index), map.ValueAt(m_Index));

        public bool MoveNext() => ++m_Index < map.Count;
    }
}
