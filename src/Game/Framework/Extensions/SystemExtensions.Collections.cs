/*
 * Compares and searches dynamic tables, and shuffles, sorts into and takes from lists. CheckDiff
 * calls itself for nested tables and gathers everything in one flat list. Dequeue and Pop on
 * indexed lists share Take, while linked lists have versions that work on their end nodes. The
 * list methods that shuffle, insert or take change the caller's list itself.
 */
using System.Collections;

namespace PawBrawl.Framework.Extensions;

public static partial class SystemExtensions
{
    /// <summary>The entries that another table lacks or holds differently; those of nested tables come before the table itself.</summary>
    public static List<KeyValuePair<object, object?>> CheckDiff(this DynamicTable table, DynamicTable other)
    {
        var differences = new List<KeyValuePair<object, object?>>(Math.Max(table.Count, other.Count));
        foreach (var entry in table)
        {
            other.TryGetValue(entry.Key, out var held);
            // A missing key leaves nothing in held, which would equal a stored null; ContainsKey
            // tells the two apart.
            if (other.ContainsKey(entry.Key) && Equals(entry.Value, held)) continue;
            // Where the other side holds no table, an empty one stands in, so all nested entries
            // count as different.
            if (entry.Value is DynamicTable nested) differences.AddRange(nested.CheckDiff(held as DynamicTable ?? []));
            differences.Add(entry);
        }
        return differences;
    }

    /// <summary>The first key that holds a value.</summary>
    public static object? GetKey(this DynamicTable table, object? value)
    {
        // Null cannot be searched for, and a null result also means that no key was found.
        if (value == null) return null;
        foreach (var (key, held) in table)
            if (value.Equals(held)) return key;
        return null;
    }

    /// <summary>The sum of the bytes that the list is written with.</summary>
    public static int Checksum(this DynamicList? list)
    {
        // Null sums to 0. The sum wraps on overflow and ignores the order of the bytes.
        int sum = 0;
        if (list != null)
            foreach (byte b in TypedBinarySerializer.ToBinary(list)) sum = unchecked(sum + b);
        return sum;
    }

    public static bool IsInRange(this ICollection? collection, int idx) => collection != null && idx >= 0 && idx < collection.Count;

    public static Dictionary<int, T> ToDictionary<T>(this List<T> list) => Enumerable.Range(0, list.Count).ToDictionary(i => i, i => list[i]);

    /// <exception cref="InvalidCastException">An element is of another type.</exception>
    public static List<T> ToList<T>(this DynamicList list) => [.. list.Cast<T>()];

    /// <summary>Shuffles in place.</summary>
    public static void Randomize<T>(this IList<T> list)
    {
        for (int n = list.Count; n > 1;)
        {
            // The draw uses the old n as its bound, then n becomes the last open place. With three
            // elements, k is drawn below 3 and swapped with place 2, then below 2 and swapped with
            // place 1.
            int k = Lehmer.Range(0, n--);
            (list[k], list[n]) = (list[n], list[k]);
        }
    }

    /// <summary>Inserts into a list in ascending order.</summary>
    public static void AddSorted<T>(this List<T> list, T item) where T : IComparable<T>
    {
        // A missing item makes BinarySearch return the complement of its place: 4 into 1, 3, 5
        // gives -3, and ~-3 is 2, just before the 5.
        if (list.Count == 0 || list[^1].CompareTo(item) <= 0) list.Add(item);
        else if (list[0].CompareTo(item) >= 0) list.Insert(0, item);
        else list.Insert(list.BinarySearch(item) is >= 0 and var at ? at : ~list.BinarySearch(item), item);
    }

    /// <summary>Takes the first element out.</summary>
    public static T Dequeue<T>(this IList<T> list) => Take(list, 0);
    /// <summary>Takes the last element out.</summary>
    public static T Pop<T>(this IList<T> list) => Take(list, list.Count - 1);

    public static T Dequeue<T>(this LinkedList<T> list)
    {
        var first = list.First ?? throw new InvalidOperationException("The list is empty.");
        list.RemoveFirst();
        return first.Value;
    }

    public static T Pop<T>(this LinkedList<T> list)
    {
        var last = list.Last ?? throw new InvalidOperationException("The list is empty.");
        list.RemoveLast();
        return last.Value;
    }

    /// <summary>
    /// Nothing is converted: a boxed number is not equal to the enum value it stands for.
    /// </summary>
    public static bool EqualsEnum<T>(this object? value, T v) where T : struct, Enum => value is T e && EqualityComparer<T>.Default.Equals(e, v);

    static T Take<T>(IList<T> list, int at)
    {
        // Read first, since removal shifts the rest. An empty list throws here.
        var item = list[at];
        list.RemoveAt(at);
        return item;
    }
}

public static class Extensions
{
    public static void ForEach<T>(this IEnumerable<T> sequence, Action<T> action)
    {
        foreach (var item in sequence) action(item);
    }
}
