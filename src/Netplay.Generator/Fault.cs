using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace PawBrawl.Netplay.Generator;

/// <summary>A declaration that cannot be networked, with its place; comparable, unlike a diagnostic.</summary>
sealed record Fault(string Id, string Text, string File, TextSpan Span, LinePositionSpan Lines)
{
    public static Fault At(SyntaxNode node, string id, string text)
    {
        var place = node.GetLocation();
        return new Fault(id, text, place.SourceTree!.FilePath, place.SourceSpan, place.GetLineSpan().Span);
    }

    public Diagnostic ToDiagnostic() => Diagnostic.Create(
        new DiagnosticDescriptor(Id, "Networked member", "{0}", "Netplay", DiagnosticSeverity.Error, isEnabledByDefault: true),
        Location.Create(File, Span, Lines), Text);
}
