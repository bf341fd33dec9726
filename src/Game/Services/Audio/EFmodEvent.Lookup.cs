using System.Collections.Frozen;
using System.Reflection;
using System.Security.Cryptography;
using System.Text;

namespace PawBrawl.Services.Audio;

public static partial class EFmodEvent
{
    /// <summary>Made on first use, once all members have their values.</summary>
    static class Table
    {
        public static readonly FrozenDictionary<string, Guid> Ids = typeof(EFmodEvent)
            .GetFields(BindingFlags.Public | BindingFlags.Static).ToFrozenDictionary(field => field.Name, field => (Guid)field.GetValue(null)!);

        public static readonly FrozenDictionary<Guid, string> Names = Ids.ToFrozenDictionary(member => member.Value, member => member.Key);

        public static readonly string[] Order = [.. Ids.Keys.Order(StringComparer.Ordinal)];
    }

    /// <summary>Member names.</summary>
    public static IEnumerable<string> All => Table.Ids.Keys;

    public static Guid? Find(string name) => Table.Ids.TryGetValue(name, out var id) ? id : null;

    public static string? NameOf(Guid id) => Table.Names.GetValueOrDefault(id);

    /// <summary>A short form of the name, the same in all programs of one version; below 0 for no event.</summary>
    public static int NumberOf(string name) => Array.BinarySearch(Table.Order, name, StringComparer.Ordinal);

    public static Guid? At(int number) => number >= 0 && number < Table.Order.Length ? Table.Ids[Table.Order[number]] : null;

    static Guid IdOf(string name) => new(SHA256.HashData(Encoding.UTF8.GetBytes(name)).AsSpan(0, 16));
}
