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
    const int c_FirstMethod = 0x06000001, c_Try = 200;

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
            try { RuntimeHelpers.PrepareMethod(method); }
            catch (Exception e) when (e is not OutOfMemoryException) { }
            // One that was not compiled ahead would compile all of itself.
            if (i == c_Try && JitInfo.GetCompiledMethodCount(currentThread: true) - compiled > c_Try / 4) return;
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
}
