using System.Linq.Expressions;
using PawBrawl.Backend.Client;

namespace PawBrawl.Backend.Requests;

/// <summary>
/// One call of the backend before it is sent. Every step of a chain gives a new object and leaves this one as it is.
/// </summary>
/// <typeparam name="T">What the caller receives, for lists of each element.</typeparam>
public abstract class GraphQuery<T>
{
    readonly Lazy<GraphQLQuery> m_LazyQuery;

    protected GraphQuery(GraphContext graphContext, string queryName)
    {
        Context = graphContext;
        QueryName = queryName;
        m_LazyQuery = new Lazy<GraphQLQuery>(() => GraphQueryBuilder<T>.BuildQuery(this, Includes));
    }

    public GraphContext Context { get; }
    public string QueryName { get; }

    internal Expression? Selector { get; private protected set; }
    internal List<IncludeDetails> Includes { get; private protected set; } = [];
    internal Dictionary<string, object?> Arguments { get; set; } = [];

    /// <summary>Answers are read as the source record and passed through the selector.</summary>
    internal bool UseMapper { get; private protected set; }

    /// <summary>Every nested record and list is asked for. Lost by any further step.</summary>
    internal bool IncludeAllSetting { get; private protected set; }

    /// <summary>Names without a small letter are sent as declared.</summary>
    internal bool UpperCaseIgnore { get; private protected set; }

    public string Query => m_LazyQuery.Value.Query;
    public IReadOnlyDictionary<string, object?> QueryVariables => m_LazyQuery.Value.Variables;

    /// <summary>The request's body.</summary>
    public override string ToString() => m_LazyQuery.Value.FullQuery;

    private protected TQuery Fill<TQuery, TResult>(TQuery copy) where TQuery : GraphQuery<TResult>
    {
        copy.Arguments = Arguments;
        copy.Selector = Selector;
        copy.Includes = [.. Includes];
        return copy;
    }

    private protected TQuery BuildInclude<TQuery>(TQuery copy, LambdaExpression path) where TQuery : GraphQuery<T>
    {
        if (IncludeDetails.ParseIncludePath(path.Body) is not { Path: not null } include)
            throw new ArgumentException("Invalid Include Path Expression", nameof(path));
        copy.Includes.Add(include);
        return copy;
    }

    private protected static TQuery BuildSelect<TQuery, TResult>(TQuery copy, Expression resultSelector, bool useMapper) where TQuery : GraphQuery<TResult>
    {
        if (resultSelector is not LambdaExpression) throw new ArgumentException($"{resultSelector} must be lambda expression", nameof(resultSelector));
        copy.Selector = resultSelector;
        copy.UseMapper = useMapper;
        return copy;
    }

    private protected static TQuery BuildIncludeAll<TQuery>(TQuery copy, bool ignoreUppercaseProperty) where TQuery : GraphQuery<T>
    {
        copy.IncludeAllSetting = true;
        copy.UpperCaseIgnore = ignoreUppercaseProperty;
        return copy;
    }

    private protected GraphQueryExecutor<T, TSource> BuildExecutor<TSource>(QueryType queryType)
    {
        string body = ToString();
        var mapper = UseMapper && Selector != null ? (Func<TSource, T>)((LambdaExpression)Selector).Compile() : null;
        return new GraphQueryExecutor<T, TSource>(Context, body, queryType, mapper);
    }
}
