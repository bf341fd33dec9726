using System.Collections;
using System.Reflection;
using System.Runtime;
using System.Runtime.CompilerServices;

namespace PawBrawl.Engine.Programs;

/// <summary>
/// Has .NET look up everything that the methods of a precompiled program need, which it else does at the first call of each: a screen
/// or a scene that comes for the first time has thousands of those, and took two to three times as long.
/// </summary>
public static class MethodRehearsal
{
    const string c_List = "CompiledMethods.txt";
    const int c_FirstMethod = 0x06000001, c_Try = 200;
    const BindingFlags c_Own = BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>Takes some seconds, on any thread. Nothing of the program runs.</summary>
    public static void Run(Assembly program, CancellationToken stop)
    {
        var module = program.ManifestModule.ModuleHandle;
        long compiled = JitInfo.GetCompiledMethodCount(currentThread: true);
        for (int i = 0; !stop.IsCancellationRequested; i++)
        {
            RuntimeMethodHandle method;
            // There is no other sign of the last one.
            try { method = module.GetRuntimeMethodHandleFromMetadataToken(c_FirstMethod + i); }
            catch (ArgumentException) { return; }
            // Those without a body, and generic ones, whose types are not known here.
            try { Prepare(method, []); }
            catch (Exception e) when (e is not OutOfMemoryException) { }
            // One that was not compiled ahead would compile all of itself.
            if (i == c_Try && JitInfo.GetCompiledMethodCount(currentThread: true) - compiled > c_Try / 4) return;
        }
    }

    /// <summary>
    /// Methods that cannot be compiled ahead, mostly those of .NET's own lists and searches for types of this program: its list of them names them, as
    /// <see cref="CompiledMethods"/> has written them down. What .NET or the program no longer has is passed over.
    /// </summary>
    public static void RunWritten(Assembly program, CancellationToken stop)
    {
        using var list = new StreamReader(program.GetManifestResourceStream(c_List)!);
        while (!stop.IsCancellationRequested && list.ReadLine() is { } line)
        {
            try { Run(line.Split(CompiledMethods.c_Separator)); }
            catch (Exception e) when (e is not OutOfMemoryException) { }
        }
    }

    /// <summary>Tables and searches compare the values of an enumeration by code that is compiled for each one when it is first needed, program compiled ahead or not.</summary>
    public static void RunEnumerations(Assembly program, CancellationToken stop)
    {
        foreach (var type in program.GetTypes())
        {
            if (stop.IsCancellationRequested) return;
            if (!type.IsEnum || type.ContainsGenericParameters) continue;
            var comparer = (IEqualityComparer)typeof(EqualityComparer<>).MakeGenericType(type).GetProperty(nameof(EqualityComparer<>.Default))!.GetValue(null)!;
            // Two boxes: one and the same is not looked into.
            _ = comparer.Equals(Enum.ToObject(type, 0), Enum.ToObject(type, 0)) ? comparer.GetHashCode(Enum.ToObject(type, 0)) : 0;
        }
    }

    static void Run(string[] words)
    {
        if (Type.GetType(words[0]) is not { } type) return;
        RuntimeTypeHandle[] ofType = [.. type.GenericTypeArguments.Select(static t => t.TypeHandle)], own = [.. words.Skip(2).Select(static name => Type.GetType(name, throwOnError: true)!.TypeHandle)];
        foreach (var method in type.GetMembers(c_Own).OfType<MethodBase>())
            if (method.Name == words[1] && (method.IsGenericMethod ? method.GetGenericArguments().Length : 0) == own.Length) Prepare(method.MethodHandle, [.. ofType, .. own]);
    }

    static void Prepare(RuntimeMethodHandle method, RuntimeTypeHandle[] types)
    {
        // Only what has an address is prepared, and one that others override gets it when it is first asked for. Generic ones have none.
        try { method.GetFunctionPointer(); }
        catch (InvalidOperationException) { }
        RuntimeHelpers.PrepareMethod(method, types);
    }
}
