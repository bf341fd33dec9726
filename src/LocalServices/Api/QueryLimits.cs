using GraphQL.Execution;
using GraphQLParser.AST;
using GraphQLParser.Exceptions;

namespace PawBrawl.LocalServices.Api;

/// <summary>Refuses documents that would cost too much, before anything else looks at them. Fragments count wherever they are used.</summary>
sealed class QueryLimits : IDocumentBuilder
{
    public const int MaxLength = 20_000;
    public const int MaxDepth = 16;
    const int c_MaxFields = 600;
    const int c_MaxOperations = 10;
    const int c_MaxDefinitions = 50;

    readonly GraphQLDocumentBuilder m_Parser = new() { MaxDepth = 64 };

    public GraphQLDocument Build(string query)
    {
        if (query.Length > MaxLength) throw TooLarge($"The query is longer than {MaxLength} characters.");
        var document = Parse(query);
        if (document.Definitions.Count > c_MaxDefinitions) throw TooLarge($"The query has more than {c_MaxDefinitions} definitions.");

        // Also what no operation uses is looked at, by rules that compare all with all.
        if (document.Definitions.Sum(CountWritten) > c_MaxFields) throw TooLarge($"The query has more than {c_MaxFields} fields and values.");

        var fields = 0;
        var names = new Dictionary<(string, string), string>();
        foreach (var operation in document.Definitions.OfType<GraphQLOperationDefinition>())
        {
            int operations = 0;
            Count(document, operation.SelectionSet, 1, "", names, ref fields, ref operations);
        }
        return document;
    }

    GraphQLDocument Parse(string query)
    {
        try
        {
            return m_Parser.Build(query);
        }
        catch (GraphQLMaxDepthExceededException)
        {
            throw TooLarge("The query is nested far too deep.");
        }
    }

    /// <summary>Whatever there can be many of, as each may be a fault, and to describe one takes long.</summary>
    static int CountWritten(ASTNode? node) => node == null ? 0 : 1 + CountWritten((node as IHasSelectionSetNode)?.SelectionSet)
        + ((node as IHasDirectivesNode)?.Directives?.Items.Sum(CountWritten) ?? 0) + ((node as IHasArgumentsNode)?.Arguments?.Items.Sum(CountWritten) ?? 0) + node switch
        {
            GraphQLSelectionSet selection => selection.Selections.Sum(CountWritten),
            GraphQLOperationDefinition operation => operation.Variables?.Items.Sum(CountWritten) ?? 0,
            GraphQLVariableDefinition variable => CountWritten(variable.DefaultValue),
            GraphQLArgument argument => CountWritten(argument.Value),
            GraphQLListValue list => list.Values?.Sum(CountWritten) ?? 0,
            GraphQLObjectValue record => record.Fields?.Sum(static field => 1 + CountWritten(field.Value)) ?? 0,
            _ => 0,
        };

    /// <param name="place">The names of the answer's fields that lead there.</param>
    /// <param name="names">Of each field at its place.</param>
    static void Count(GraphQLDocument document, GraphQLSelectionSet? selection, int depth, string place, Dictionary<(string Place, string Field), string> names, ref int fields, ref int operations)
    {
        if (selection == null) return;
        if (depth > MaxDepth) throw TooLarge($"The query is nested more than {MaxDepth} levels deep.");
        foreach (var node in selection.Selections)
        {
            if (++fields > c_MaxFields) throw TooLarge($"The query selects more than {c_MaxFields} fields.");
            var inner = node switch
            {
                GraphQLField field => field.SelectionSet,
                GraphQLInlineFragment fragment => fragment.SelectionSet,
                GraphQLFragmentSpread spread => document.Definitions.OfType<GraphQLFragmentDefinition>()
                    .FirstOrDefault(fragment => fragment.FragmentName.Name.Value == spread.FragmentName.Name.Value)?.SelectionSet,
                _ => null,
            };
            if (node is not GraphQLField { Name.StringValue: var asked, Alias: var alias }) Count(document, inner, depth + 1, place, names, ref fields, ref operations);
            else
            {
                if (place.Length == 0 && ++operations > c_MaxOperations) throw TooLarge($"The query asks for more than {c_MaxOperations} operations at once.");
                string name = alias?.Name.StringValue ?? asked;
                // What is there only once to tell would fill hundreds of megabytes under hundreds of names.
                if (place.Length > 0 && !names.TryAdd((place, asked), name) && names[(place, asked)] != name) throw TooLarge($"'{asked}' is wanted under two names.");
                Count(document, inner, depth + 1, $"{place}/{name}", names, ref fields, ref operations);
            }
        }
    }

    static ApiError TooLarge(string message) => new("QUERY_TOO_LARGE", message);
}
