using System.Collections;

namespace PawBrawl.LocalServices.Api;

/// <summary>An input record or the arguments of an operation. Callers leave out what is 0, false or empty, so a missing field reads as that.</summary>
readonly struct Input(IDictionary<string, object?>? fields)
{
    public string Text(string name) => OptionalText(name) ?? "";
    public string? OptionalText(string name) => Value(name)?.ToString();
    public int Int(string name) => Value(name) as int? ?? 0;
    public bool Flag(string name) => OptionalFlag(name) ?? false;
    public bool? OptionalFlag(string name) => Value(name) as bool?;
    public DateTimeOffset? Time(string name) => Value(name) as DateTimeOffset?;
    public Input Record(string name) => new(Value(name) as IDictionary<string, object?>);
    public IEnumerable<Input> Records(string name) => Records(Value(name));
    public IEnumerable<IEnumerable<Input>> RecordLists(string name) => Entries(Value(name)).Select(Records);
    public IReadOnlyList<string> Texts(string name) => [.. Entries(Value(name)).Select(entry => entry.ToString()!)];

    object? Value(string name) => fields != null && fields.TryGetValue(name, out var value) ? value : null;

    static IEnumerable<Input> Records(object? list) => Entries(list).Select(entry => new Input(entry as IDictionary<string, object?>));
    static IEnumerable<object> Entries(object? list) => (list as IEnumerable)?.Cast<object?>().OfType<object>() ?? [];
}
