using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;

namespace PawBrawl.Engine.Programs;

/// <summary>
/// Compiles what a program uses of .NET's own lists, tables and queries with its own enums and structs. Most of that cannot be compiled ahead, as it
/// belongs to neither alone, and a screen that comes for the first time needs dozens of such methods at once.
/// </summary>
public sealed class GenericRehearsal(CancellationToken stop)
{
    /// <summary>Calls from the program's own code. Further down is mostly what never runs.</summary>
    const int c_Deepest = 3;

    /// <summary>Where an assembly lists the types and methods that it uses, and where there are no more.</summary>
    const int c_Types = 0x1B000001, c_Methods = 0x2B000001, c_Members = 0x0A000001;

    const short c_LongCode = 0xFE;
    const BindingFlags c_Static = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic, c_Own = c_Static | BindingFlags.Instance | BindingFlags.DeclaredOnly;

    readonly Dictionary<short, OperandType> m_Operands =
        typeof(OpCodes).GetFields().Select(static field => (OpCode)field.GetValue(null)!).ToDictionary(static code => code.Value, static code => code.OperandType);

    readonly HashSet<Type> m_Types = [];
    readonly HashSet<MethodBase> m_Methods = [];
    readonly Stack<(MethodBase Method, int Depth)> m_Next = [];

    /// <summary>Takes some seconds, on any thread. Nothing of the program runs.</summary>
    public void Run(Assembly program)
    {
        foreach (int first in (ReadOnlySpan<int>)[c_Types, c_Methods, c_Members])
        {
            for (int token = first; !stop.IsCancellationRequested; token++)
            {
                // There is no other sign of the last one.
                try { Visit(program.ManifestModule.ResolveMember(token), 0); }
                catch (ArgumentOutOfRangeException) { break; }
                // Those that stand within generic code, whose types are not known here.
                catch (Exception e) when (e is not OutOfMemoryException) { }
                while (m_Next.TryPop(out var next) && !stop.IsCancellationRequested) Compile(next.Method, next.Depth);
            }
        }
    }

    /// <summary>Types that are compiled for themselves. All classes share their code, and .NET brings that of numbers.</summary>
    static bool IsAlone(Type type) => type is { IsValueType: true, IsPrimitive: false };

    static bool HasOwnCode(Type? type) => type is { IsGenericType: true } && type.GetGenericArguments().Any(IsAlone);

    void Visit(MemberInfo? member, int depth)
    {
        if (member is Type type) Visit(type, depth);
        else if (member?.DeclaringType is { } owner) Visit(owner, depth);
        if (member is MethodBase method && (HasOwnCode(method.DeclaringType) || method.IsGenericMethod && method.GetGenericArguments().Any(IsAlone))) Add(method, depth);
    }

    /// <summary>What may be called without being named: through a base, an interface, or by .NET.</summary>
    void Visit(Type type, int depth)
    {
        if (type.ContainsGenericParameters || type.IsInterface || !HasOwnCode(type) || !m_Types.Add(type)) return;
        if (type.BaseType is { } parent) Visit(parent, depth);
        foreach (var method in type.GetMembers(c_Own).OfType<MethodBase>())
            if ((method.IsVirtual || method is { IsConstructor: true, IsStatic: true }) && !method.Name.StartsWith("System.Collections.I")) Add(method, depth);
        if (type.Module != typeof(object).Module) return;
        // Comparers and sorters are chosen by .NET for each type.
        RuntimeHelpers.RunClassConstructor(type.TypeHandle);
        foreach (var field in type.GetFields(c_Static))
            if (!field.FieldType.IsValueType && field.GetValue(null) is { } chosen) Visit(chosen.GetType(), depth);
    }

    void Add(MethodBase method, int depth)
    {
        if (!method.ContainsGenericParameters && !method.IsAbstract && m_Methods.Add(method)) m_Next.Push((method, depth));
    }

    void Compile(MethodBase method, int depth)
    {
        try
        {
            // Else a virtual one is passed over: it has no entry yet.
            if (method.IsVirtual) method.MethodHandle.GetFunctionPointer();
            RuntimeHelpers.PrepareMethod(method.MethodHandle);
            if (depth < c_Deepest && method.GetMethodBody()?.GetILAsByteArray() is { } code) Read(method, code, depth + 1);
        }
        // Whoever calls it hears of it.
        catch (Exception e) when (e is not OutOfMemoryException) { }
    }

    /// <summary>Finds what it calls.</summary>
    void Read(MethodBase method, byte[] code, int depth)
    {
        Type[]? types = method.DeclaringType?.GetGenericArguments(), own = method.IsGenericMethod ? method.GetGenericArguments() : null;
        for (int at = 0; at < code.Length;)
        {
            short value = code[at++];
            if (value == c_LongCode) value = (short)(value << 8 | code[at++]);
            var operand = m_Operands[value];
            if (operand is OperandType.InlineMethod or OperandType.InlineField or OperandType.InlineType or OperandType.InlineTok)
                Visit(method.Module.ResolveMember(BitConverter.ToInt32(code, at), types, own), depth);
            at += operand switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, at),
                _ => 4,
            };
        }
    }
}
