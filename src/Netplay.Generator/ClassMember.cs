using Microsoft.CodeAnalysis;

namespace PawBrawl.Netplay.Generator;

/// <summary>One networked property or call, reduced to the texts that its class is written from.</summary>
sealed record ClassMember(string Name, ClassHead Class, string File, int Position)
{
    public bool IsCall { get; init; }

    /// <summary>Number of words, as an expression: entries of lists may name constants of other types.</summary>
    public string Words { get; init; } = "";

    /// <summary>The implementing declaration.</summary>
    public string Code { get; init; } = "";

    /// <summary>Properties: what to do when the value has changed. Calls: reads the arguments and runs the receiver.</summary>
    public string Reaction { get; init; } = "";

    /// <summary>Properties: fills in the kinds of the words. Calls: the rule.</summary>
    public string Description { get; init; } = "";

    /// <summary>Properties with a field for their first value: its name.</summary>
    public string Default { get; init; } = "";

    /// <summary>All that an older peer would have to know to understand the member; see <see cref="SchemaText"/>.</summary>
    public string Schema { get; init; } = "";

    public Fault? Fault { get; init; }

    public static ClassMember Of(GeneratorAttributeSyntaxContext context) => new(
        context.TargetSymbol.Name, ClassHead.Of(context.TargetSymbol.ContainingType),
        context.TargetNode.SyntaxTree.FilePath, context.TargetNode.SpanStart);
}

/// <summary>What the generated part of a class must repeat.</summary>
/// <param name="Family">Its base classes: their members come first.</param>
sealed record ClassHead(string Namespace, string Name, string FullName, string Base, string Family, bool IsNested)
{
    public static ClassHead Of(INamedTypeSymbol type) => new(
        type.ContainingNamespace.IsGlobalNamespace ? "" : type.ContainingNamespace.ToDisplayString(),
        type.ToDisplayString(SymbolDisplayFormat.MinimallyQualifiedFormat.WithMemberOptions(SymbolDisplayMemberOptions.None)),
        type.ToDisplayString(),
        type.BaseType!.ToDisplayString(SymbolDisplayFormat.FullyQualifiedFormat),
        string.Join(" ", type.Ancestors().Select(t => t.ToDisplayString())),
        type.ContainingType != null);
}
