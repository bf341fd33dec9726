using System.Globalization;
using Microsoft.CodeAnalysis;

namespace PawBrawl.Netplay.Generator;

/// <summary>
/// Says in a text what a member sends and what that means, down to the entries of its enums. Programs with equal texts
/// understand each other. Nothing of it depends on the machine, or on where the sources lie.
/// </summary>
static class SchemaText
{
    /// <summary>The other settings of a member say what its own peer does with the value.</summary>
    static readonly string[] s_Sent = ["Cap", "TextCap", "Step", "Smooth", "OnTick"];

    public static string Of(IPropertySymbol property, AttributeData networked) => $"{property.Name}:{Of(property.Type)}{Settings(networked)}";

    public static string Of(IMethodSymbol call, AttributeData rpc) =>
        $"{call.Name}({string.Join(",", call.Parameters.Select(p => string.Concat(p.GetAttributes().Select(a => $"[{a.AttributeClass?.Name}]")) + Of(p.Type)))}){Settings(rpc)}";

    /// <param name="members">In their order on the wire.</param>
    public static string HashOf(IReadOnlyCollection<ClassMember> members) =>
        Hash($"{members.First().Class.FullName}:{members.First().Class.Family}{{{string.Join(";", members.Select(m => m.Schema))}}}");

    /// <summary>FNV-1a in 64 bits: the same in every compiler's runtime.</summary>
    public static string Hash(string text)
    {
        ulong hash = 14695981039346656037;
        foreach (char c in text) hash = (hash ^ c) * 1099511628211;
        return hash.ToString("x16", CultureInfo.InvariantCulture);
    }

    static string Of(ITypeSymbol type)
    {
        // A question mark behind a class changes nothing.
        string name = type.WithNullableAnnotation(NullableAnnotation.None).ToDisplayString(SymbolDisplayFormat.CSharpErrorMessageFormat);
        if (type.TypeKind == TypeKind.Enum) return $"{name}({string.Join(",", type.GetMembers().OfType<IFieldSymbol>().Where(f => f.HasConstantValue).Select(f => $"{f.Name}={f.ConstantValue}"))})";
        if (type.IsNetworkStruct()) return OfWriter(type);
        return type is INamedTypeSymbol { TypeArguments: { Length: > 0 } arguments } ? $"{type.Name}<{string.Join(",", arguments.Select(Of))}>" : name;
    }

    /// <summary>A type that writes itself: all that it says counts, but for comments and blanks, and the enums in it.</summary>
    public static string OfWriter(ITypeSymbol type) => $"{type.ToDisplayString()}({string.Join(",", type.DeclaringSyntaxReferences
        .Select(part => string.Join(" ", part.GetSyntax().DescendantTokens().Select(t => t.Text))).OrderBy(text => text, StringComparer.Ordinal)
        .Concat(type.GetMembers().OfType<IFieldSymbol>().Where(f => f.Type.TypeKind == TypeKind.Enum).Select(f => Of(f.Type))))})";

    static string Settings(AttributeData attribute) => string.Concat(attribute.ConstructorArguments.Select(a => $" {a.Value}")
        .Concat(attribute.NamedArguments.Where(a => s_Sent.Contains(a.Key)).OrderBy(a => a.Key, StringComparer.Ordinal)
            .Select(a => $" {a.Key}={Convert.ToString(a.Value.Value, CultureInfo.InvariantCulture)}")));
}
