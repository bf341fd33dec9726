using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

namespace PawBrawl.LocalServices.Api;

/// <summary>Tickets, tokens and ids: made here, stored as digests, kept out of every text.</summary>
static partial class Secrets
{
    /// <summary>16 characters, because match and party records cut longer ids. The letter in front keeps it from reading as a number.</summary>
    public static string NewId(char kind) => kind + RandomNumberGenerator.GetHexString(15);

    public static string NewTicket() => Convert.ToBase64String(RandomNumberGenerator.GetBytes(32)).Replace('+', '-').Replace('/', '_').TrimEnd('=');

    public static string Digest(string secret) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));

    /// <summary>Blanks the secrets of a request in a text about it.</summary>
    public static string Blank(string text, string? query, IReadOnlyDictionary<string, object?>? variables) => Blank(text, In(query, variables));

    /// <param name="secrets">As <see cref="In"/> has found them.</param>
    public static string Blank(string text, IReadOnlyList<string> secrets)
    {
        foreach (string secret in secrets) text = text.Replace(secret, "***");
        return text;
    }

    /// <summary>Those of a request, the longest first.</summary>
    public static IReadOnlyList<string> In(string? query, IReadOnlyDictionary<string, object?>? variables)
    {
        var found = new List<string>();
        foreach (Match literal in Literal().Matches(query ?? ""))
            if (SecretName().IsMatch(literal.Groups["name"].ValueSpan)) found.Add(literal.Groups["value"].Value);
        Collect(variables ?? new Dictionary<string, object?>(), found);
        return [.. found.Where(static secret => secret.Length > 0).Distinct().OrderByDescending(static secret => secret.Length)];
    }

    static void Collect(IEnumerable<KeyValuePair<string, object?>> fields, List<string> found)
    {
        foreach (var (name, value) in fields)
            if (value is IEnumerable<KeyValuePair<string, object?>> record) Collect(record, found);
            else if (SecretName().IsMatch(name) && value?.ToString() is { } secret) found.Add(secret);
    }

    [GeneratedRegex("password|ticket|token|deviceId|customId", RegexOptions.IgnoreCase)]
    private static partial Regex SecretName();

    /// <summary>A field with its value. Each name is read once, however long it is: anybody may send one.</summary>
    [GeneratedRegex("""\b(?<name>(?>\w+))(?>\s*):\s*("+(?<value>(\\.|[^"\\])+)|(?<value>[^"\s,}]+))""")]
    private static partial Regex Literal();
}
