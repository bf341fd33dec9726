namespace PawBrawl.Framework.Maths;

/// <summary>A fixed list of items of any kinds, read by their places. Waits for its first user.</summary>
public sealed class SuperStruct(params object?[] items) : TQObject
{
    public object? this[int itemId] { get => items[itemId]; set => items[itemId] = value; }

    /// <summary>Nothing outside of the list.</summary>
    public object? GetItem(int itemId) => itemId >= 0 && itemId < items.Length ? items[itemId] : null;

    /// <summary>The type's zero outside of the list and for items of other types.</summary>
    public T? GetItem<T>(int itemId) => GetItem(itemId) is T item ? item : default;

    public Type?[] GetTypes() => Array.ConvertAll(items, static item => item?.GetType());
    public Type? GetTypeOf(int itemId) => GetItem(itemId)?.GetType();
}
