using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Reflection;

namespace PawBrawl.Engine.Content;

/// <summary>
/// Values as short text, the same in all content: numbers, true or false, enum names (several with |, words may be parted by -), vectors "1,2,3"
/// (one number fills all parts), rotations as angles, colours RRGGBB, lists "a|b|c", and every type that implements
/// <see cref="IParsable{T}"/>.
/// </summary>
public static class TextValue
{
    delegate bool Parser(string text, out object? value);

    const int c_ListedNames = 12;

    static readonly ConcurrentDictionary<Type, Parser?> s_Parsers = new();

    /// <summary>Whether values of this type can be written as text at all.</summary>
    public static bool CanParse(Type type) => ParserOf(type) != null;

    public static bool TryParse(Type type, string text, out object? value)
    {
        value = null;
        return ParserOf(type) is { } parse && parse(text, out value);
    }

    /// <summary>What a text of this type looks like, for error messages, with a hint at what the wrong one may have meant.</summary>
    public static string Describe(Type type, string wrong)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(bool)) return "true or false";
        if (EnumOf(type) is { } names) return Describe(names, [.. names.GetEnumNames().Where(static name => name != "Count")], wrong);
        if (type == typeof(Vector2)) return "two numbers 1,2";
        if (type == typeof(Vector3) || type == typeof(Quaternion)) return "three numbers 1,2,3";
        if (type == typeof(Color)) return "a colour RRGGBB or RRGGBBAA";
        if (ElementOf(type) is { } element)
        {
            if (!wrong.Contains('|')) return Describe(element, wrong);
            string part = wrong.Split('|', StringSplitOptions.TrimEntries).FirstOrDefault(part => !TryParse(element, part, out _)) ?? wrong;
            return $"a list a|b|c: '{part}' is not {Describe(element, part)}";
        }
        return type.IsPrimitive ? type == typeof(float) || type == typeof(double) ? "a number" : "a whole number in range" : $"a {type.Name}";
    }

    static string Describe(Type type, string[] names, string wrong)
    {
        if (names.Length <= c_ListedNames) return "one of " + string.Join(", ", names);
        string near = names.MinBy(name => Spelling.Distance(name, wrong))!;
        return $"a name of {type.Name}{(Spelling.Distance(near, wrong) <= 3 ? $"; {near}?" : "")}";
    }

    /// <summary>The enumeration itself, or the one whose names a class around it holds.</summary>
    static Type? EnumOf(Type type) => type.IsEnum ? type : type.BaseType?.GenericTypeArguments.FirstOrDefault(static t => t.IsEnum);

    /// <summary>The type of a list's or array's elements; none for everything else.</summary>
    public static Type? ElementOf(Type type) => type.IsArray ? type.GetElementType()
        : type.IsGenericType && type.GetGenericTypeDefinition() is var g && (g == typeof(List<>) || g == typeof(IReadOnlyList<>) || g == typeof(IList<>))
            ? type.GetGenericArguments()[0] : null;

    /// <summary>A list or array of the given type around the items.</summary>
    public static object ToList(Type type, IList items)
    {
        var element = ElementOf(type)!;
        var array = Array.CreateInstance(element, items.Count);
        items.CopyTo(array, 0);
        return type.IsArray ? array : Activator.CreateInstance(typeof(List<>).MakeGenericType(element), array)!;
    }

    static Parser? ParserOf(Type type) => s_Parsers.GetOrAdd(type, static t => MakeParser(t));

    static Parser? MakeParser(Type type)
    {
        if (Nullable.GetUnderlyingType(type) is { } inner) return ParserOf(inner) is { } parse ? (string s, out object? v) => s.Length == 0 ? Done(out v, null) : parse(s, out v) : null;
        if (type == typeof(string)) return (string s, out object? v) => Done(out v, s);
        if (type == typeof(bool)) return (string s, out object? v) => (v = bool.TryParse(s, out bool b) ? b : null) != null;
        if (type.IsEnum) return (string s, out object? v) => TryEnum(type, s, out v);
        if (type == typeof(Vector2)) return (string s, out object? v) => (v = Numbers(s, 2) is { } n ? new Vector2(n[0], n[1]) : null) != null;
        if (type == typeof(Vector3)) return (string s, out object? v) => (v = Numbers(s, 3) is { } n ? new Vector3(n[0], n[1], n[2]) : null) != null;
        if (type == typeof(Vector4)) return (string s, out object? v) => (v = Numbers(s, 4) is { } n ? new Vector4(n[0], n[1], n[2], n[3]) : null) != null;
        if (type == typeof(Quaternion)) return (string s, out object? v) => (v = Numbers(s, 3) is { } n ? Angles.ToRotation(n[0], n[1], n[2]) : null) != null;
        if (type == typeof(Color)) return (string s, out object? v) => (v = Color.TryParse(s, out var c) ? c : null) != null;
        if (ElementOf(type) is { } element) return ParserOf(element) != null ? (string s, out object? v) => TryList(type, element, s, out v) : null;
        return type.GetInterfaces().Any(i => i.IsGenericType && i.GetGenericTypeDefinition() == typeof(IParsable<>) && i.GetGenericArguments()[0] == type)
            ? (Parser)typeof(TextValue).GetMethod(nameof(TryParsable), BindingFlags.Static | BindingFlags.NonPublic)!.MakeGenericMethod(type).CreateDelegate(typeof(Parser))
            : null;
    }

    static bool TryParsable<T>(string text, out object? value) where T : IParsable<T> =>
        (value = T.TryParse(text, CultureInfo.InvariantCulture, out var parsed) && !IsWild(parsed, text) ? parsed : null) != null;

    /// <summary>No content means "not a number" or infinity, and none means 15 by "1,5".</summary>
    static bool IsWild(object value, string text) => value is float or double && (text.Contains(',') || !double.IsFinite(Convert.ToDouble(value)));

    static bool TryEnum(Type type, string text, out object? value)
    {
        value = null;
        // Only names: a number would pass for any value at all.
        if (text.Length == 0 || char.IsDigit(text[0]) || text[0] is '-' or '+') return false;
        return Enum.TryParse(type, text.Replace('|', ',').Replace("-", ""), ignoreCase: true, out value);
    }

    static bool TryList(Type type, Type element, string text, out object? value)
    {
        value = null;
        var items = new List<object?>();
        foreach (string part in text.Length == 0 ? [] : text.Split('|'))
        {
            if (!TryParse(element, part.Trim(), out var item)) return false;
            items.Add(item);
        }
        value = ToList(type, items);
        return true;
    }

    static float[]? Numbers(string text, int count)
    {
        var parts = text.Split(',');
        if (parts.Length != count && parts.Length != 1) return null;
        var numbers = new float[count];
        for (int i = 0; i < count; i++)
            if (!float.TryParse(parts[parts.Length == 1 ? 0 : i], CultureInfo.InvariantCulture, out numbers[i]) || !float.IsFinite(numbers[i])) return null;
        return numbers;
    }

    static bool Done(out object? value, object? result)
    {
        value = result;
        return true;
    }
}
