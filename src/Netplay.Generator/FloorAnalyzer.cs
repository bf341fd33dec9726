using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Diagnostics;

namespace PawBrawl.Netplay.Generator;

/// <summary>
/// Folders beside the file that declares [assembly: Floors(...)], or deeper, stand above each other in the order given
/// there; several in one line share a floor. This refuses code that looks up, except where [assembly: LooksUp(...)] names
/// the class and the floor.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class FloorAnalyzer : DiagnosticAnalyzer
{
    static readonly DiagnosticDescriptor s_Rule = new("FLOOR001", "Code looks up",
        "{0} stands below {1} and must not know it: turn the call round, move the class, or say in Floors.cs why it has to",
        "Architecture", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => ImmutableArray.Create(s_Rule);

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterCompilationStartAction(start =>
        {
            if (Building.Read(start.Compilation) is { } building) start.RegisterSyntaxTreeAction(c => Check(c, building));
        });
    }

    static void Check(SyntaxTreeAnalysisContext context, Building building)
    {
        int floor = building.FloorOf(context.Tree.FilePath);
        if (floor < 0) return;
        foreach (var node in context.Tree.GetRoot(context.CancellationToken).DescendantNodes())
        {
            string? name = node switch
            {
                UsingDirectiveSyntax { Name: { } used } => used.ToString(),
                QualifiedNameSyntax { Parent: not (QualifiedNameSyntax or UsingDirectiveSyntax or BaseNamespaceDeclarationSyntax) } => node.ToString(),
                MemberAccessExpressionSyntax { Parent: not MemberAccessExpressionSyntax, Expression: MemberAccessExpressionSyntax } => node.ToString(),
                _ => null,
            };
            if (name == null) continue;
            int other = building.FloorOfName(name);
            if (other > floor && !building.MayLookUp(context.Tree.FilePath, other))
                context.ReportDiagnostic(Diagnostic.Create(s_Rule, node.GetLocation(), building.Floors[floor], building.Floors[other]));
        }
    }

    sealed class Building
    {
        /// <summary>Begins nearly all names, so it says nothing of a floor by itself.</summary>
        const string c_Program = "PawBrawl";

        readonly string m_Folder;
        readonly Dictionary<string, int> m_Folders = [];
        readonly Dictionary<string, int> m_Namespaces = [];
        readonly HashSet<(string File, int Floor)> m_Exceptions = [];

        Building(string folder, ImmutableArray<string> floors)
        {
            (m_Folder, Floors) = (folder, floors);
            for (int i = 0; i < floors.Length; i++)
                foreach (string name in floors[i].Split(' ')) m_Folders[name] = i;
        }

        public ImmutableArray<string> Floors { get; }

        public static Building? Read(Compilation compilation)
        {
            var attributes = compilation.Assembly.GetAttributes();
            var order = attributes.FirstOrDefault(static a => a.AttributeClass?.Name == "FloorsAttribute");
            if (order?.ApplicationSyntaxReference is not { } place) return null;
            var building = new Building(Path.GetDirectoryName(place.SyntaxTree.FilePath)!, order.ConstructorArguments[0].Values.Select(static v => (string)v.Value!).ToImmutableArray());
            foreach (var tree in compilation.SyntaxTrees)
                if (building.FloorOf(tree.FilePath) is >= 0 and var floor)
                    foreach (var space in ((CompilationUnitSyntax)tree.GetRoot()).Members.OfType<BaseNamespaceDeclarationSyntax>())
                        if (space.Name.ToString() is not c_Program and var name) building.m_Namespaces[name] = floor;
            foreach (var exception in attributes.Where(static a => a.AttributeClass?.Name == "LooksUpAttribute"))
                if (exception.ConstructorArguments[0].Value is INamedTypeSymbol type)
                    foreach (var file in type.Locations)
                        building.m_Exceptions.Add((file.SourceTree!.FilePath, building.m_Folders[(string)exception.ConstructorArguments[1].Value!]));
            return building;
        }

        public int FloorOf(string file)
        {
            if (!file.StartsWith(m_Folder, StringComparison.Ordinal)) return -1;
            string folder = file.Substring(m_Folder.Length).Replace('\\', '/').TrimStart('/');
            while (folder.LastIndexOf('/') is > 0 and var end)
                if (m_Folders.TryGetValue(folder = folder.Substring(0, end), out int floor)) return floor;
            return -1;
        }

        /// <summary>Of a namespace or of something in it, whether its name begins with the program's or with the floor's.</summary>
        public int FloorOfName(string name)
        {
            for (; name.Length > 0; name = name.Substring(0, Math.Max(0, name.LastIndexOf('.'))))
            {
                if (m_Namespaces.TryGetValue(name, out int floor)) return floor;
                if (name.IndexOf('.') > 0 && m_Namespaces.TryGetValue($"{c_Program}.{name}", out floor)) return floor;
            }
            return -1;
        }

        public bool MayLookUp(string file, int floor) => m_Exceptions.Contains((file, floor));
    }
}
