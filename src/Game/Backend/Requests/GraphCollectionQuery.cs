using System.Linq.Expressions;
using PawBrawl.Backend.Client;

namespace PawBrawl.Backend.Requests;

/// <summary>A query whose answer is a list.</summary>
public abstract class GraphCollectionQuery<T>(GraphContext graphContext, string queryName) : GraphQuery<T>(graphContext, queryName)
{
    /// <summary>Also asks for a nested record or list, by the path to it.</summary>
    public GraphCollectionQuery<T> Include(Expression<Func<T, object?>> path) => BuildInclude(Clone<T>(), path);

    /// <summary>Asks for everything. Call it last: a later step forgets it.</summary>
    public GraphCollectionQuery<T> IncludeAll(bool ignoreUppercaseProperty) => BuildIncludeAll(Clone<T>(), ignoreUppercaseProperty);

    /// <summary>Asks only for what the selector reads; all other members stay as they are.</summary>
    public GraphCollectionQuery<T> Select<TAny>(Expression<Func<T, TAny>> resultSelector) =>
        BuildSelect<GraphCollectionQuery<T>, T>(Clone<T>(), resultSelector, useMapper: false);

    /// <summary>Asks only for what the selector reads, and gives its result. Call it last.</summary>
    public GraphCollectionQuery<TResult> SubSelect<TResult>(Expression<Func<T, TResult>> resultSelector) =>
        BuildSelect<GraphCollectionQuery<TResult>, TResult>(Clone<TResult>(), resultSelector, useMapper: true);

    /// <summary>Sends the request; each call sends it anew.</summary>
    public abstract Task<IEnumerable<T>> ToEnumerable();

    private protected abstract GraphCollectionQuery<TResult> Clone<TResult>();
}

/// <typeparam name="TSource">The record that the operation returns.</typeparam>
sealed class GraphCollectionQuery<T, TSource>(GraphContext graphContext, string queryName) : GraphCollectionQuery<T>(graphContext, queryName)
{
    public override async Task<IEnumerable<T>> ToEnumerable() => (await BuildExecutor<TSource>(QueryType.Collection).Execute()).Enumerable!;

    private protected override GraphCollectionQuery<TResult> Clone<TResult>() =>
        Fill<GraphCollectionQuery<TResult>, TResult>(new GraphCollectionQuery<TResult, TSource>(Context, QueryName));
}
