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
            if (faults.Count == 0 && FaultOf(members.ToArray()) is { } fault) faults.Add(fault);
            foreach (var f in faults) yield return new OutputFile("", "", f);
            if (faults.Count > 0) continue;
            var inOrder = members.OrderBy(m => m.Position).ToArray();
            string name = members.Key.Replace('<', '_').Replace('>', '_').Replace(", ", "_");
            yield return new OutputFile($"{name}.g.cs", ClassWriter.Write(inOrder), null);
        }
    }

    static Fault? FaultOf(ClassMember[] members)
    {
        var last = members[members.Length - 1];
        if (members[0].Class.IsNested) return new Fault("NET003", $"'{last.Class.Name}' has networked members, so it cannot stand inside another class", last.File, default, default);
        return members.Any(m => m.File != last.File)
            ? new Fault("NET002", $"The networked members of '{last.Class.Name}' must stand in one file: their order is the order on the wire", last.File, default, default)
            : null;
    }
}
