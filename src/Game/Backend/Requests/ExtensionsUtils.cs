/*
 * Stateless helpers that classify record types, unwrap lists and conversions, and turn C# names
 * into GraphQL ones.
 */
using System.Linq.Expressions;

namespace PawBrawl.Backend.Requests;

/// <summary>How types and names of records appear in query texts.</summary>
public static class ExtensionsUtils
{
    /// <summary>
    /// True for enums, structs and nullable values such as int? as well.
    /// </summary>
    public static bool IsValueTypeOrString(this Type type) => type.IsValueType || type == typeof(string);

    /// <summary>
    /// Matches List&lt;T&gt; exactly; arrays, list interfaces and classes derived from
    /// List&lt;T&gt; give false.
    /// </summary>
    public static bool IsList(this Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>);

    /// <summary>
    /// True for List&lt;string&gt; too, as a list is a class; unwrap with GetTypeOrListType first
    /// to ask about the elements.
    /// </summary>
    public static bool HasNestedProperties(this Type type) => !type.IsValueTypeOrString();

    /// <summary>The element type of a list, through lists of lists; every other type itself.</summary>
    public static Type GetTypeOrListType(this Type type)
    {
        while (type.IsList()) type = type.GetGenericArguments()[0];
        return type;
    }

    /// <summary>
    /// A lambda typed to return object wraps a value member such as Level in a Convert node, which
    /// hides the member access beneath. Conversions can nest, hence the loop.
    /// </summary>
    public static Expression RemoveConvert(this Expression expression)
    {
        while (expression is UnaryExpression { NodeType: ExpressionType.Convert or ExpressionType.ConvertChecked } convert) expression = convert.Operand;
        return expression;
    }

    /// <summary>
    /// Lowers the first letter only: PlayFabId becomes playFabId. The length test guards input[0]
    /// against empty text.
    /// </summary>
    public static string ToCamelCase(string input) => input.Length == 0 || char.IsLower(input[0]) ? input : char.ToLowerInvariant(input[0]) + input[1..];

    /// <summary>
    /// With the flag set HP stays HP; without it, it becomes hP.
    /// </summary>
    public static string ToCamelCase(string input, bool ignoreUpperCase) => ignoreUpperCase && IsUpperCase(input) ? input : ToCamelCase(input);

    /// <summary>
    /// Digits, underscores and empty text count as upper case, since only a small letter makes this
    /// false.
    /// </summary>
    public static bool IsUpperCase(string input) => !input.Any(char.IsLower);

    /// <summary>
    /// Adds no non-null marks: List&lt;string&gt; gives [String].
    /// </summary>
    public static string ToGraphQlType(Type type) =>
        type == typeof(bool) ? "Boolean" : type == typeof(int) ? "Int" : type == typeof(string) ? "String" : type == typeof(float) ? "Float"
        : type.IsList() ? $"[{ToGraphQlType(type.GetTypeOrListType())}]" : type.Name;
}
