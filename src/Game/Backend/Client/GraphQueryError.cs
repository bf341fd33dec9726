/*
 * Holds the entries that GraphQueryExecutor reads from an answer's "errors" and renders them as
 * text for GraphQueryExecutionException, each level adding the text of the one it contains.
 */
namespace PawBrawl.Backend.Client;

/// <summary>One error of a GraphQL answer.</summary>
public sealed class GraphQueryError
{
    public string? Message { get; set; }
    public ErrorLocation[]? Locations { get; set; }
    public ErrorExtensions? Extensions { get; set; }
    public string[]? Path { get; set; }

    /// <summary>
    /// A null Path leaves its heading with nothing below; the segments "a" and "b" give two
    /// tab-indented lines. Locations are not printed.
    /// </summary>
    public override string ToString() =>
        $"{Message}\nPath:\n{string.Concat((Path ?? []).Select(p => $"\t{p}\n"))}{(Extensions != null ? $"{Extensions}\n" : "")}";
}

public sealed class ErrorLocation
{
    public int Line { get; set; }
    public int Column { get; set; }
}

public sealed class ErrorExtensions
{
    /// <summary>The account service's own error as JSON, for logins.</summary>
    public string? Error { get; set; }
    public string? Code { get; set; }
    public ErrorExceptionStacktrace? Exception { get; set; }

    public override string ToString()
    {
        // Absent parts add no text, so an object without any of them yields an empty string.
        string text = Error != null ? $"{Error}\n" : "";
        if (Code != null) text += $"Error Code: {Code}\n";
        if (Exception?.Stacktrace is { } lines) text += "Server Stacktrace:\n" + string.Concat(lines.Select(l => $"\t{l}\n"));
        return text;
    }
}

public sealed class ErrorExceptionStacktrace
{
    public string[]? Stacktrace { get; set; }
}
