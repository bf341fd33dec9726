using GraphQL.Execution;
using GraphQLParser.AST;
using GraphQLParser.Exceptions;

namespace PawBrawl.LocalServices.Api;

/// <summary>
/// Refuses documents that would cost too much, before anything else looks at them. Games ask for one operation and name each field of its answer
/// once. With fragments, and with several fields under one name, a few lines can mean millions: all are compared with all.
/// </summary>
sealed class QueryLimits : IDocumentBuilder
{
    const int c_MaxLength = 20_000, c_MaxDepth = 16, c_MaxParts = 600, c_MaxVariables = 30;

    readonly GraphQLDocumentBuilder m_Parser = new() { MaxDepth = 64 };

    public GraphQLDocument Build(string query)
    {
        if (query.Length > c_MaxLength) throw TooLarge($"The query is longer than {c_MaxLength} characters.");
        var document = Parse(query);
        if (document.Definitions is not [GraphQLOperationDefinition { SelectionSet.Selections.Count: 1 } operation]) throw TooLarge("A query asks for one operation, and has no fragments.");
        if (operation.Variables?.Count > c_MaxVariables) throw TooLarge($"The query has more than {c_MaxVariables} variables.");
        if (Count(operation, 0) > c_MaxParts) throw TooLarge($"The query has more than {c_MaxParts} fields and values.");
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
    /// <param name="depth">Of the fields around it.</param>
    static int Count(ASTNode? node, int depth) => node == null ? 0 : 1 + Count((node as IHasSelectionSetNode)?.SelectionSet, depth + 1)
        + ((node as IHasDirectivesNode)?.Directives?.Items.Sum(directive => Count(directive, depth)) ?? 0)
        + ((node as IHasArgumentsNode)?.Arguments?.Items.Sum(argument => Count(argument, depth)) ?? 0) + node switch
        {
            GraphQLSelectionSet selection => CountFields(selection, depth),
            GraphQLOperationDefinition operation => operation.Variables?.Items.Sum(variable => Count(variable, depth)) ?? 0,
            GraphQLVariableDefinition variable => Count(variable.DefaultValue, depth),
            GraphQLArgument argument => Count(argument.Value, depth),
            GraphQLListValue list => list.Values?.Sum(value => Count(value, depth)) ?? 0,
            GraphQLObjectValue record => record.Fields?.Sum(field => 1 + Count(field.Value, depth)) ?? 0,
            _ => 0,
        };

    static int CountFields(GraphQLSelectionSet selection, int depth)
    {
        if (depth > c_MaxDepth) throw TooLarge($"The query is nested more than {c_MaxDepth} levels deep.");
        HashSet<string> asked = [], names = [];
        return selection.Selections.Sum(node =>
        {
            if (node is not GraphQLField field) throw TooLarge("A query has no fragments.");
            if (!asked.Add(field.Name.StringValue) | !names.Add((field.Alias?.Name ?? field.Name).StringValue)) throw TooLarge($"'{field.Name.StringValue}' is wanted twice, or under the name of another field.");
            return Count(field, depth);
        });
    }

    static ApiError TooLarge(string message) => new("QUERY_TOO_LARGE", message);
}
