using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace PawBrawl.Netplay.Generator;

/// <summary>Works out how an [Rpc] method sends its arguments and whom it calls.</summary>
static class CallReader
{
    const string c_Prefix = "RPC_";

    public static ClassMember Read(GeneratorAttributeSyntaxContext context)
    {
        var member = ClassMember.Of(context) with { IsCall = true };
        var method = (IMethodSymbol)context.TargetSymbol;
        var syntax = (MethodDeclarationSyntax)context.TargetNode;
        var attribute = context.Attributes[0];
        if (!syntax.Modifiers.Any(SyntaxKind.PartialKeyword) || !method.ReturnsVoid)
            return member with { Fault = Fault.At(syntax, "NET001", $"'{method.Name}' must be a partial method without a result") };

        var target = method.Parameters.FirstOrDefault(p => p.GetAttributes().Any(a => a.AttributeClass?.Name == "RpcTargetAttribute"));
        var sent = method.Parameters.Where(p => !SymbolEqualityComparer.Default.Equals(p, target)).ToArray();
        if (sent.FirstOrDefault(p => KindOf(p.Type) == null) is { } odd)
            return member with { Fault = Fault.At(syntax, "NET006", $"A '{odd.Type}' cannot be sent") };

        string receiver = "Receive" + (method.Name.StartsWith(c_Prefix) ? method.Name.Substring(c_Prefix.Length) : method.Name);
        if (FindReceiver(method.ContainingType, receiver, sent) is not { } found)
            return member with { Fault = Fault.At(syntax, "NET007", $"'{method.Name}' needs a method '{receiver}' with the same parameters; it runs where the call arrives") };
        bool wantsInfo = found.Parameters.Length > sent.Length;

        // Calls may share a name, so the number is part of the constant's.
        string number = $"__r{method.Name}_{string.Join("_", method.Parameters.Select(p => p.Type.Name))}";
        string to = target == null ? "null" : target.Name;
        string arguments = string.Join(", ", sent.Select(p => p.Name));
        string Run(string info) => $"{receiver}({arguments}{(wantsInfo ? (sent.Length > 0 ? ", " : "") + info : "")});";
        return member with
        {
            Name = number,
            Code = $$"""
                {{string.Join(" ", syntax.Modifiers.Select(m => m.Text))}} void {{method.Name}}({{string.Join(", ", method.Parameters.Select(p => $"{p.Type.Full()} {p.Name}"))}})
                    {
                        var __way = __Call({{number}}, {{to}}, "{{method.ContainingType.Name}}.{{method.Name}}", out var __to);
                        if ((__way & global::PawBrawl.Netplay.ERpcWay.Away) != 0) { {{string.Concat(sent.Select(p => Write(p) + " "))}}__Send(); }
                        if ((__way & global::PawBrawl.Netplay.ERpcWay.Here) != 0) {{Run("__Here")}}
                    }
                """,
            Reaction = $"case {number}: {{ {string.Concat(sent.Select(p => $"var {p.Name} = {Read(p)}; "))}if (__from.Failed) return false; {Run("__info")} return true; }}",
            Description = $"{number} => new((global::PawBrawl.Netplay.ENetworkRole){attribute.ConstructorArguments[0].Value}, (global::PawBrawl.Netplay.ENetworkRole){attribute.ConstructorArguments[1].Value}, {(attribute.Named("OnTick", false) ? "true" : "false")}, {(target != null ? "true" : "false")}),",
            Schema = SchemaText.Of(method, attribute),
        };
    }

    static IMethodSymbol? FindReceiver(INamedTypeSymbol type, string name, IParameterSymbol[] sent) =>
        type.GetMembers(name).OfType<IMethodSymbol>().FirstOrDefault(m =>
            (m.Parameters.Length == sent.Length || m.Parameters.Length == sent.Length + 1 && m.Parameters[sent.Length].Type.Is("RpcInfo"))
            && sent.Zip(m.Parameters, (a, b) => SymbolEqualityComparer.Default.Equals(a.Type, b.Type)).All(same => same));

    /// <summary>The end of the names of the methods that write and read it; none for what cannot be sent.</summary>
    static string? KindOf(ITypeSymbol type) => type switch
    {
        { SpecialType: SpecialType.System_Int32 } or { TypeKind: TypeKind.Enum } => "Int",
        { SpecialType: SpecialType.System_Boolean } => "Bool",
        { SpecialType: SpecialType.System_Single } => "Float",
        { SpecialType: SpecialType.System_Double } => "Double",
        { SpecialType: SpecialType.System_String } => "Text",
        _ when type.Is("System.Numerics.Vector2") => "Vector2",
        _ when type.Is("System.Numerics.Vector3") => "Vector3",
        _ when type.Is("PlayerRef") => "Player",
        _ when type.Is("NetworkObject") => "Object",
        _ when type.DerivesFrom("NetworkBehaviour") => "Behaviour",
        _ => null,
    };

    static string Write(IParameterSymbol p) =>
        $"global::PawBrawl.Netplay.Wire.Arguments.Write{KindOf(p.Type)}(__to, {(p.Type.TypeKind == TypeKind.Enum ? "(int)" : "")}{p.Name});";

    static string Read(IParameterSymbol p)
    {
        string Call(string kind) => $"global::PawBrawl.Netplay.Wire.Arguments.Read{kind}(ref __from)";
        return KindOf(p.Type) switch
        {
            "Object" => $"__Find({Call("Object")})",
            "Behaviour" => $"__Find<{p.Type.WithNullableAnnotation(NullableAnnotation.None).Full()}>({Call("Object")}, {Call("Index")})",
            var kind => (p.Type.TypeKind == TypeKind.Enum ? $"({p.Type.Full()})" : "") + Call(kind!),
        };
    }
}
