using System.Collections.Immutable;
using System.Text;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Text;

namespace PawBrawl.Netplay.Generator;

/// <summary>Writes the bodies of [Networked] properties, and the senders and receivers of [Rpc] methods.</summary>
[Generator]
public sealed class NetworkGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var properties = context.SyntaxProvider.ForAttributeWithMetadataName("PawBrawl.Netplay.NetworkedAttribute",
            static (node, _) => node is PropertyDeclarationSyntax, static (c, _) => PropertyReader.Read(c)).Collect();
        var calls = context.SyntaxProvider.ForAttributeWithMetadataName("PawBrawl.Netplay.RpcAttribute",
            static (node, _) => node is MethodDeclarationSyntax, static (c, _) => CallReader.Read(c)).Collect();
        var files = properties.Combine(calls).SelectMany(static (both, _) => WriteAll(both.Left, both.Right));
        context.RegisterSourceOutput(files, static (output, file) =>
        {
            if (file.Fault != null) output.ReportDiagnostic(file.Fault.ToDiagnostic());
            else output.AddSource(file.Name, SourceText.From(file.Text, Encoding.UTF8));
        });
    }

    sealed record OutputFile(string Name, string Text, Fault? Fault);

    static IEnumerable<OutputFile> WriteAll(ImmutableArray<ClassMember> properties, ImmutableArray<ClassMember> calls)
    {
        foreach (var members in properties.Concat(calls).GroupBy(m => m.Class.FullName))
        {
            var faults = members.Where(m => m.Fault != null).Select(m => m.Fault!).ToList();
            if (faults.Count == 0 && members.First() is { Class.IsNested: true } inner)
                faults.Add(new Fault("NET003", $"'{inner.Class.Name}' has networked members, so it cannot stand inside another class", inner.File, default, default));
            foreach (var f in faults) yield return new OutputFile("", "", f);
            if (faults.Count > 0) continue;
            // The order on the wire: the same wherever the sources lie and in whatever order the compiler takes them.
            var inOrder = members.OrderBy(m => Path.GetFileName(m.File), StringComparer.Ordinal).ThenBy(m => m.Position).ToArray();
            string name = members.Key.Replace('<', '_').Replace('>', '_').Replace(", ", "_");
            yield return new OutputFile($"{name}.g.cs", ClassWriter.Write(inOrder), null);
        }
    }
}
