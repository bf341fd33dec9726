using System.Linq.Expressions;

namespace PawBrawl.Backend.Requests;

/// <summary>A nested member to ask for, such as "Rank.Rewards".</summary>
public sealed class IncludeDetails(string? path)
{
    public string? Path { get; } = path;

    /// <summary>
    /// The members that a path function goes through; steps into a list's elements are written <c>list.Select(e => ...)</c>.
    /// None for anything that is no path.
    /// </summary>
    public static IncludeDetails? ParseIncludePath(Expression? expression)
    {
        switch (expression?.RemoveConvert())
        {
            case MemberExpression step:
                return ParseIncludePath(step.Expression) is { } inner ? new IncludeDetails(Join(inner.Path, step.Member.Name)) : null;
            case MethodCallExpression { Method.Name: nameof(Enumerable.Select), Arguments: [var list, var each] }:
                if (ParseIncludePath(list) is not { Path: not null } outer || Unquote(each) is not LambdaExpression element) return null;
                return ParseIncludePath(element.Body) is { Path: not null } rest ? new IncludeDetails(Join(outer.Path, rest.Path)) : null;
            case MethodCallExpression:
                return null;
            default:
                return new IncludeDetails(null);
        }
    }

    static Expression Unquote(Expression e) => e is UnaryExpression { NodeType: ExpressionType.Quote } quote ? quote.Operand : e;

    static string Join(string? outer, string inner) => outer == null ? inner : $"{outer}.{inner}";
}
