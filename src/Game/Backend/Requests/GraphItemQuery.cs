using System.Linq.Expressions;
using PawBrawl.Backend.Client;

namespace PawBrawl.Backend.Requests;

/// <summary>A query whose answer is one value.</summary>
public abstract class GraphItemQuery<T>(GraphContext graphContext, string queryName) : GraphQuery<T>(graphContext, queryName)
{
    /// <summary>Also asks for a nested record or list, by the path to it.</summary>
    public GraphItemQuery<T> Include(Expression<Func<T, object?>> path) => BuildInclude(Clone<T>(), path);

    /// <summary>Asks for everything. Call it last: a later step forgets it.</summary>
    public GraphItemQuery<T> IncludeAll(bool ignoreUppercaseProperty) => BuildIncludeAll(Clone<T>(), ignoreUppercaseProperty);

    /// <summary>Asks only for what the selector reads; all other members stay as they are.</summary>
    public GraphItemQuery<T> Select<TAny>(Expression<Func<T, TAny>> resultSelector) =>
        BuildSelect<GraphItemQuery<T>, T>(Clone<T>(), resultSelector, useMapper: false);

    /// <summary>Asks only for what the selector reads, and gives its result. Call it last.</summary>
    public GraphItemQuery<TResult> SubSelect<TResult>(Expression<Func<T, TResult>> resultSelector) =>
        BuildSelect<GraphItemQuery<TResult>, TResult>(Clone<TResult>(), resultSelector, useMapper: true);

    /// <summary>Sends the request; each call sends it anew.</summary>
    public abstract Task<T?> ToItem();

    private protected abstract GraphItemQuery<TResult> Clone<TResult>();
}

/// <typeparam name="TSource">The record that the operation returns.</typeparam>
sealed class GraphItemQuery<T, TSource>(GraphContext graphContext, string queryName) : GraphItemQuery<T>(graphContext, queryName)
{
    public override async Task<T?> ToItem() => (await BuildExecutor<TSource>(QueryType.Item).Execute()).Item;

    private protected override GraphItemQuery<TResult> Clone<TResult>() =>
        Fill<GraphItemQuery<TResult>, TResult>(new GraphItemQuery<TResult, TSource>(Context, QueryName));
}
