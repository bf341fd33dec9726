using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace PawBrawl.Netplay.Generator;

/// <summary>
/// A destroyed scene object or component equals null, but only the overloaded == knows. This refuses the operators that
/// look at the bare reference and would go on working with what is gone. What a method of the engine has just looked up
/// is alive, so such results may be tested as one likes.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class LiveReferenceAnalyzer : DiagnosticAnalyzer
{
    const string c_Base = "PawBrawl.Engine.EngineObject";

    static readonly DiagnosticDescriptor s_Rule = new("LIVE001", "Destroyed objects pass this test",
        "'{0}' takes a destroyed {1} for a living one; write '.Live()' before it, or compare with == null",
        "Engine", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => ImmutableArray.Create(s_Rule);

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterCompilationStartAction(start =>
        {
            if (start.Compilation.GetTypeByMetadataName(c_Base) is not { } root) return;
            start.RegisterOperationAction(c => Check(c, root),
                OperationKind.IsPattern, OperationKind.ConditionalAccess, OperationKind.Coalesce, OperationKind.CoalesceAssignment);
        });
    }

    static void Check(OperationAnalysisContext context, INamedTypeSymbol root)
    {
        // The type itself must be able to look at the reference to define ==.
        if (SymbolEqualityComparer.Default.Equals(context.ContainingSymbol.ContainingType, root)) return;
        var (tested, sign) = context.Operation switch
        {
            IIsPatternOperation { Pattern: IConstantPatternOperation p } i when IsNull(p) => (i.Value, "is null"),
            IIsPatternOperation { Pattern: INegatedPatternOperation { Pattern: IConstantPatternOperation p } } i when IsNull(p) => (i.Value, "is not null"),
            IConditionalAccessOperation a => (a.Operation, "?."),
            ICoalesceOperation c => (c.Value, "??"),
            ICoalesceAssignmentOperation c => (c.Target, "??="),
            _ => (null, ""),
        };
        if (tested?.Type is { } type && Derives(type, root) && !IsFresh(tested, root))
            context.ReportDiagnostic(Diagnostic.Create(s_Rule, tested.Syntax.GetLocation(), sign, type.Name));
    }

    static bool IsFresh(IOperation value, INamedTypeSymbol root) => value switch
    {
        IInvocationOperation call => SymbolEqualityComparer.Default.Equals(call.TargetMethod.ContainingAssembly, root.ContainingAssembly),
        IConditionalAccessOperation access => IsFresh(access.WhenNotNull, root),
        IConversionOperation conversion => IsFresh(conversion.Operand, root),
        _ => false,
    };

    static bool IsNull(IConstantPatternOperation pattern) => pattern.Value.ConstantValue is { HasValue: true, Value: null };

    static bool Derives(ITypeSymbol type, INamedTypeSymbol root)
    {
        if (type is ITypeParameterSymbol parameter) return parameter.ConstraintTypes.Any(t => Derives(t, root));
        for (ITypeSymbol? t = type; t != null; t = t.BaseType)
            if (SymbolEqualityComparer.Default.Equals(t, root)) return true;
        return false;
    }
}
