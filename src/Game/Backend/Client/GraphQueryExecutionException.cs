/*
 * Carries a failed query in one of two forms, an error list or a response of unexpected shape, and
 * builds a readable report from whichever is present. It masks nothing itself, so the query and
 * response must come in already masked, as GraphQueryExecutor does with Secrets.
 */
using System.Text;

namespace PawBrawl.Backend.Client;

/// <summary>The backend answered, but not with a result. All texts have their secrets masked.</summary>
public sealed class GraphQueryExecutionException : Exception
{
    public GraphQueryExecutionException(string query, string response) : base("Unexpected error response received from server.") =>
        (GraphQLQuery, GraphQLQueryResponse) = (query, response);

    public GraphQueryExecutionException(IEnumerable<GraphQueryError>? errors, string query)
        : base("One or more errors occurred during query execution. Check bellow for details") =>
        (Errors, GraphQLQuery) = (errors, query);

    public string GraphQLQuery { get; }

    /// <summary>Only for an answer of an unexpected form.</summary>
    public string? GraphQLQueryResponse { get; }

    public IEnumerable<GraphQueryError>? Errors { get; }

    /// <summary>
    /// Includes the whole report, so ToString must not read Message or call base.ToString, which
    /// reads it: either would recurse endlessly.
    /// </summary>
    public override string Message => $"{base.Message}\n{this}";

    public override string ToString()
    {
        string rule = new('=', 50), line = new('-', 50);
        var report = new StringBuilder($"\n{rule}\n");
        // Null for the response form, and also when the answer's "errors" is JSON null.
        if (Errors != null)
        {
            foreach (var error in Errors) report.Append($"{line}\n{error}\n{line}\n");
            report.Append('\n');
        }
        if (GraphQLQuery.Length > 0) report.Append($"GraphQL Query: \n{GraphQLQuery}");
        if (!string.IsNullOrEmpty(GraphQLQueryResponse)) report.Append($"GraphQL Query Response: \n{GraphQLQueryResponse}");
        return report.Append($"\n{rule}\n").ToString();
    }
}
