/*
 * Turns a GraphQuery into the GraphQL text and the JSON body to send. BuildQuery is the way in: it
 * drops null arguments, has the selection written and fills one of two templates. The selection
 * comes from the query's selector, read as an expression tree, or else from the properties that
 * RecordType lists for T; includes are added after either one. The methods share no state and hand
 * strings back up, so each returns text that is already indented and has its braces closed.
 */
using System.Linq.Expressions;
using System.Reflection;
using Newtonsoft.Json;
using PawBrawl.Backend.Client;

namespace PawBrawl.Backend.Requests;

/// <summary>Writes the text, variables and body of a query. The answer always comes back under "result".</summary>
static class GraphQueryBuilder<T>
{
    const string c_QueryTemplate = "{0} {1} {{ {2}: {3} {4} {{ {5} }} }}";
    const string c_ScalarQueryTemplate = "{0} {1} {{ {2}: {3} {4} {5} }}";
    const string c_ResultAlias = "result";
    const string c_SelectorIndent = "    ";

    public static GraphQLQuery BuildQuery(GraphQuery<T> query, List<IncludeDetails> includes)
    {
        // The declarations, the call's arguments and the sent variables all come from this one
        // dictionary, so their names agree. A null argument is missing from all three, which
        // GraphQL takes as not given rather than as an explicit null.
        var variables = query.Arguments.Where(a => a.Value != null).ToDictionary(a => a.Key, a => a.Value);
        string selection = BuildSelector(query.Selector) + BuildSelectClauseForType(typeof(T), includes, query);
        // GraphQL allows no braces after a scalar field, so an empty selection, as for a T of
        // string, picks the template without the inner pair.
        string text = string.Format(selection.Length == 0 ? c_ScalarQueryTemplate : c_QueryTemplate,
            query.Context.QueryKeyword,
            InBrackets(variables.Keys.Select(name => $"${name}: {query.Context.GetArgsDefinition(query.QueryName, name)}")),
            c_ResultAlias,
            query.QueryName,
            InBrackets(variables.Keys.Select(name => $"{name}: ${name}")),
            $"\n{selection}\n");

        var rules = GraphContext.CreateJsonSerializerSettings();
        // Escaping leaves only ASCII in the body, so it has one byte per character in UTF-8 too.
        rules.StringEscapeHandling = StringEscapeHandling.EscapeNonAscii;
        string body = JsonConvert.SerializeObject(new Dictionary<string, object> { ["query"] = text, ["variables"] = variables }, rules);
        return new GraphQLQuery(text, body, variables);
    }

    /// <summary>
    /// The selector is read, not run. It may be one path, an anonymous object or an object
    /// initializer; of an initializer only the right-hand sides count, so new BuddyData { Energy =
    /// x.GrowthPoints } asks for growthPoints.
    /// </summary>
    static string BuildSelector(Expression? selector) => selector == null ? "" : ((LambdaExpression)selector).Body.RemoveConvert() switch
    {
        MemberExpression path => BuildMemberAccessSelectClause(path),
        NewExpression made => Lines(made.Arguments),
        MemberInitExpression filled => Lines(filled.Bindings.OfType<MemberAssignment>().Select(b => b.Expression)),
        var other => throw new NotSupportedException($"Selector of type {other.NodeType} is not implemented yet"),
    };

    /// <summary>
    /// Values that are not member paths, such as constants, add nothing to the query.
    /// </summary>
    static string Lines(IEnumerable<Expression> values) => string.Join('\n', values.OfType<MemberExpression>().Select(BuildMemberAccessSelectClause));

    static string BuildMemberAccessSelectClause(MemberExpression path)
    {
        string text = "";
        // Walks from the last member back towards the parameter and wraps the text so far at each
        // step: x.PageInfo.HasNextPage first gives hasNextPage, then pageInfo { hasNextPage }.
        // Only the last member, if it is a record, gets its plain members listed.
        for (Expression? node = path; node is MemberExpression { Member: PropertyInfo member } step && !member.IsDefined(typeof(SparrowIgnoreAttribute)); node = step.Expression)
        {
            string name = ExtensionsUtils.ToCamelCase(member.Name);
            if (text.Length > 0) { text = $"{name} {{ \n{text}}}"; continue; }
            text = c_SelectorIndent + name;
            var type = member.PropertyType.GetTypeOrListType();
            if (type.HasNestedProperties()) text += $" {{\n{BuildSelectClauseForType(type, 3, false, false)}\n{c_SelectorIndent}}}";
        }
        return text;
    }

    static string BuildSelectClauseForType(Type type, List<IncludeDetails> includes, GraphQuery<T> query)
    {
        string text = query.Selector == null ? BuildSelectClauseForType(type, 1, query.IncludeAllSetting, query.UpperCaseIgnore) : "";
        foreach (var include in includes) text += "\n" + BuildSelectClauseForInclude(type, include.Path, 1);
        return text;
    }

    /// <summary>All plain members; with <paramref name="includeAll"/> also all nested ones.</summary>
    static string BuildSelectClauseForType(Type type, int depth, bool includeAll, bool keepCapitals)
    {
        if (type.IsValueTypeOrString()) return "";
        var candidates = RecordType.Of(type).Selectable;
        var plain = candidates.Where(p => p.PropertyType.IsValueTypeOrString()).ToList();
        var blocks = new List<string>();
        foreach (var p in includeAll ? candidates.Where(p => p.PropertyType.HasNestedProperties()) : [])
        {
            // A list or array is judged by its element: numbers or strings are asked for by name
            // alone, while records need a block with their own members.
            var element = p.PropertyType.IsList() ? p.PropertyType.GetGenericArguments()[0] : p.PropertyType;
            if (element.IsArray) element = element.GetElementType()!;
            if (element.IsValueTypeOrString()) plain.Add(p);
            else blocks.Add($"{Pad(depth)}{Name(p)} {{\n {BuildSelectClauseForType(element, 1, true, keepCapitals)}\n{Pad(depth)}}}");
        }
        string fields = string.Join('\n', plain.Select(p => Pad(depth) + Name(p)));
        return blocks.Count == 0 ? fields : $"{fields}\n{Pad(depth)}{string.Join('\n', blocks)}";

        string Name(PropertyInfo p) => ExtensionsUtils.ToCamelCase(p.Name, keepCapitals);
    }

    /// <summary>
    /// Takes the path one name at a time: "Rank.Rewards" opens rank and goes on with "Rewards" one
    /// level deeper. Once the path is used up, the plain members of the type reached are listed; a
    /// member of plain type ends the recursion at once.
    /// </summary>
    static string BuildSelectClauseForInclude(Type type, string? path, int depth)
    {
        if (string.IsNullOrEmpty(path)) return BuildSelectClauseForType(type, depth, false, false);
        int dot = path.IndexOf('.');
        string head = dot < 0 ? path : path[..dot], rest = dot < 0 ? "" : path[(dot + 1)..];
        var member = RecordType.Of(type).Find(head) ?? throw new ArgumentException($"{type.Name} has no member {head}");
        string name = Pad(depth) + ExtensionsUtils.ToCamelCase(head);
        var next = member.PropertyType.GetTypeOrListType();
        return next.IsValueTypeOrString() ? name : $"{name} {{\n{BuildSelectClauseForInclude(next, rest, depth + 1)}\n{Pad(depth)}}}";
    }

    /// <summary>
    /// Empty brackets are not valid GraphQL, so without arguments there are none.
    /// </summary>
    static string InBrackets(IEnumerable<string> parts) => string.Join(", ", parts) is { Length: > 0 } text ? $"({text})" : "";

    static string Pad(int depth) => new(' ', 2 * depth);
}
