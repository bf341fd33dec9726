using System.Globalization;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace PawBrawl.Netplay.Generator;

/// <summary>Works out how a [Networked] property lies in its object's words.</summary>
static class PropertyReader
{
    const string c_Form = "global::PawBrawl.Netplay.Replication.WordForm";

    /// <summary>
    /// {0} stands for the property's one word and {1} for all of them, so that the same form reads the present value and
    /// the one before.
    /// </summary>
    /// <param name="Write">{0} stands for the first word's index, {1} for the property's name.</param>
    sealed record Form(string Words, string Kind, string Read, string Write);

    public static ClassMember Read(GeneratorAttributeSyntaxContext context)
    {
        var member = ClassMember.Of(context);
        var property = (IPropertySymbol)context.TargetSymbol;
        var syntax = (PropertyDeclarationSyntax)context.TargetNode;
        var attribute = context.Attributes[0];
        if (!syntax.Modifiers.Any(SyntaxKind.PartialKeyword))
            return member with { Fault = Fault.At(syntax, "NET001", $"'{property.Name}' must be partial to be networked") };
        if (FormOf(property.Type, attribute, $"__o{property.Name}", $"\"{property.ContainingType.Name}.{property.Name}\"") is not { } form)
            return member with { Fault = Fault.At(syntax, "NET004", $"A '{property.Type}' cannot be networked") };

        string at = $"__o{property.Name}", name = $"\"{property.ContainingType.Name}.{property.Name}\"";
        string changed = attribute.Named("Changed", "");
        var callback = changed == "" ? null : FindCallback(property.ContainingType, changed);
        if (changed != "" && callback == null)
            return member with { Fault = Fault.At(syntax, "NET005", $"'{changed}' must be a method that takes nothing or the value before") };

        string was = callback is { Parameters.Length: 1 } ? string.Format(form.Read, $"was[{at}]", $"was.Slice({at}, {form.Words})") : "";
        string test = form.Words == "1" ? $"was[{at}] != now[{at}]"
            : $"!global::System.MemoryExtensions.SequenceEqual(was.Slice({at}, {form.Words}), now.Slice({at}, {form.Words}))";
        return member with
        {
            Words = form.Words,
            Code = Declare(property, syntax, form, at, name, attribute),
            Reaction = callback == null ? "" : $"if ({test}) {changed}({was});",
            Description = $"words.Slice({at}, {form.Words}).Fill(global::PawBrawl.Netplay.Replication.EWordKind.{form.Kind});",
            Default = attribute.Named("Default", ""),
            Schema = SchemaText.Of(property, attribute),
        };
    }

    static string Declare(IPropertySymbol property, PropertyDeclarationSyntax syntax, Form form, string at, string name, AttributeData attribute)
    {
        string get = Blended(property.Type, attribute, at, name) ?? string.Format(form.Read, $"__Get({at}, {name})", $"__Get({at}, {form.Words}, {name})");
        string set = string.Format(form.Write, at, name);
        var accessors = syntax.AccessorList!.Accessors.Select(a =>
            $"{string.Concat(a.Modifiers.Select(m => m.Text + " "))}{a.Keyword.Text}{(a.IsKind(SyntaxKind.GetAccessorDeclaration) ? $" => {get};" : $" {{ {set} }}")}");
        return $"[global::PawBrawl.Engine.NotSetting] {string.Join(" ", syntax.Modifiers.Select(m => m.Text))} {property.Type.Full()} {property.Name} {{ {string.Join(" ", accessors)} }}";
    }

    static Form? FormOf(ITypeSymbol type, AttributeData attribute, string at, string name)
    {
        int cap = attribute.Named("Cap", 16);
        float step = attribute.Named("Step", 0.001f);
        string by = Literal(step) + "f", back = Literal(step), full = type.Full();
        switch (type)
        {
            case { SpecialType: SpecialType.System_Int32 }:
                return new("1", Smooth(attribute), "{0}", "__Set({0}, value, {1});");
            case { SpecialType: SpecialType.System_Boolean }:
                return new("1", "Flag", "{0} != 0", "__Set({0}, value ? 1 : 0, {1});");
            case { TypeKind: TypeKind.Enum }:
                return new("1", "Number", $"({full}){{0}}", "__Set({0}, (int)value, {1});");
            case { SpecialType: SpecialType.System_Single } when step == 0:
                return new("1", "Number", $"{c_Form}.UnpackBits({{0}})", $"__Set({{0}}, {c_Form}.PackBits(value), {{1}});");
            case { SpecialType: SpecialType.System_Single }:
                return new("1", Smooth(attribute), $"{c_Form}.Unpack({{0}}, {back})", $"__Set({{0}}, {c_Form}.Pack(value, {by}), {{1}});");
            case { SpecialType: SpecialType.System_Double }:
                return new("2", "Number", $"{c_Form}.UnpackDouble({{1}})", Packed("2", $"{c_Form}.Pack(value, words)"));
            case { SpecialType: SpecialType.System_String }:
                return new($"{cap + 1}", "Text", $"{c_Form}.UnpackText({{1}})", Packed($"{cap + 1}", $"{c_Form}.Pack(value, words)"));
        }
        if (type.Is("System.Numerics.Vector2")) return new("2", "Smooth", $"{c_Form}.UnpackVector2({{1}}, {back})", Packed("2", $"{c_Form}.Pack(value, {by}, words)"));
        if (type.Is("System.Numerics.Vector3")) return new("3", "Smooth", $"{c_Form}.UnpackVector3({{1}}, {back})", Packed("3", $"{c_Form}.Pack(value, {by}, words)"));
        if (type.Is("PlayerRef")) return new("1", "Number", "new global::PawBrawl.Netplay.PlayerRef({0} - 1)", "__Set({0}, value.PlayerId + 1, {1});");
        if (type.Is("NetworkObject")) return new("1", "Number", "__Find({0})", "__Set({0}, value?.Id ?? 0, {1});");
        if (type.DerivesFrom("NetworkBehaviour"))
            return new("2", "Number", $"__Find<{type.WithNullableAnnotation(NullableAnnotation.None).Full()}>({{1}})", "__SetBehaviour({0}, value, {1});");
        if (type.IsNetworkStruct()) return new($"{type.Plain()}.WordCount", "Number", $"{type.Plain()}.Unpack({{1}})", Packed($"{type.Plain()}.WordCount", "value.Pack(words)"));

        if (type is not INamedTypeSymbol { TypeArguments: { Length: > 0 } arguments }) return null;
        var entries = arguments.Select(a => EntryWords(a, attribute.Named("TextCap", 16))).ToArray();
        if (entries.Contains(null)) return null;
        if (type.Is("NetworkList")) return new($"(1 + {cap} * {entries[0]})", "Number", $"new {full}(this, {name}, {at}, {cap}, {entries[0]})", "");
        if (type.Is("NetworkMap")) return new($"(1 + {cap} * ({entries[0]} + {entries[1]}))", "Number", $"new {full}(this, {name}, {at}, {cap}, {entries[0]}, {entries[1]})", "");
        return null;
    }

    static string? EntryWords(ITypeSymbol type, int textCap) => type switch
    {
        { SpecialType: SpecialType.System_String } => $"{textCap + 1}",
        { SpecialType: SpecialType.System_Int64 or SpecialType.System_Double } => "2",
        { TypeKind: TypeKind.Enum } or { SpecialType: SpecialType.System_Int32 or SpecialType.System_Single or SpecialType.System_Boolean } => "1",
        _ when type.IsNetworkStruct() => $"{type.Plain()}.WordCount",
        _ when type.Is("PlayerRef") => "1",
        _ when type.Is("System.Numerics.Vector2") => "2",
        _ when type.Is("System.Numerics.Vector3") => "3",
        _ => null,
    };

    static string Packed(string words, string pack) =>
        $"global::System.Span<int> words = stackalloc int[{words}]; {pack}; __Set({{0}}, words, {{1}});";

    static string? Blended(ITypeSymbol type, AttributeData attribute, string at, string name)
    {
        int blend = attribute.Named("Blend", 0);
        string step = Literal(attribute.Named("Step", 0.001f));
        if (blend == 0) return null;
        if (type.SpecialType == SpecialType.System_Single) return $"__GetBlended({at}, {step}, (global::PawBrawl.Netplay.EBlend){blend}, {name})";
        return type.Is("System.Numerics.Vector3") ? $"__GetBlended3({at}, {step}, {name})" : null;
    }

    static string Smooth(AttributeData attribute) => attribute.Named("Smooth", false) ? "Smooth" : "Number";

    static string Literal(float value) => value.ToString("R", CultureInfo.InvariantCulture);

    static IMethodSymbol? FindCallback(INamedTypeSymbol type, string name)
    {
        for (var t = type; t != null; t = t.BaseType)
            if (t.GetMembers(name).OfType<IMethodSymbol>().FirstOrDefault(m => m.Parameters.Length <= 1) is { } found) return found;
        return null;
    }
}
