namespace PawBrawl.Framework.Extensions;

public static partial class ExtensionMethods
{
    /// <summary>New lists with the same elements.</summary>
    public static Dictionary<TKey, List<T>> Clone<TKey, T>(this Dictionary<TKey, List<T>> map) where TKey : notnull => map.ToDictionary(e => e.Key, e => new List<T>(e.Value));

    /// <summary>Drops the oldest item when there are more than the limit.</summary>
    public static void Enqueue<T>(this Queue<T> queue, T item, int limit)
    {
        if (queue.Count > limit) queue.Dequeue();
        queue.Enqueue(item);
    }

    /// <summary>How many values there are before the last one, which is the count.</summary>
    public static int EnumCount(this object value)
    {
        if (value is Enum) return Enum.GetNames(value.GetType()).Length - 1;
        TQLog.Error("Not an enum type");
        return 0;
    }

    /// <summary>The default outside of the list.</summary>
    public static T? Get<T>(this IReadOnlyList<T> list, int index) => index >= 0 && index < list.Count ? list[index] : default;

    /// <summary>The default for none.</summary>
    public static T? GetRandomElement<T>(this IReadOnlyCollection<T> collection) => collection.Count > 0 ? collection.ElementAt(Lehmer.Range(0, collection.Count)) : default;

    /// <summary>Never below the default. No extension, since it would stand in the way of the common one.</summary>
    public static TValue? Max<T, TValue>(IEnumerable<T> sequence, Func<T, TValue> selector) where TValue : struct, IComparable<TValue> =>
        sequence.Select(selector).Append(default).Max();

    public static T RandomEnum<T>() where T : struct, Enum => Enum.GetValues<T>().GetRandomElement();

    public static List<T> RemoveAll<T>(this List<T> list, ICollection<T> toRemove) => list.FindAll(item => !toRemove.Contains(item));

    /// <summary>Capitals do not matter; an unknown name throws.</summary>
    public static T ToEnum<T>(this string text) where T : struct, Enum => Enum.Parse<T>(text, ignoreCase: true);
}
