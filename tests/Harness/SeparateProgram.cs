using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.ExceptionServices;
using System.Runtime.Loader;

namespace PawBrawl.Harness;

/// <summary>
/// A second program inside the test: all our assemblies loaded once more, so that its statics are its own. It is driven
/// through an object of a class from the test's own assembly; only types of the base library may cross.
/// </summary>
public sealed class SeparateProgram : IDisposable
{
    static readonly ConcurrentStack<AssemblyLoadContext> s_Free = [];

    readonly AssemblyLoadContext m_Context;
    readonly object m_Script;
    SynchronizationContext? m_Synchronization;

    /// <param name="script">Made inside the program; needs a constructor without parameters. Disposed with it.</param>
    public SeparateProgram(Type script)
    {
        // Loading and compiling everything anew takes seconds, so a context is used again.
        if (!s_Free.TryPop(out m_Context!)) m_Context = new OwnAssemblies(Path.GetDirectoryName(script.Assembly.Location)!);
        var inside = m_Context.LoadFromAssemblyPath(script.Assembly.Location).GetType(script.FullName!)!;
        m_Script = Inside(() => Activator.CreateInstance(inside)!);
    }

    public object? Call(string method, params object?[] arguments)
    {
        var found = m_Script.GetType().GetMethod(method) ?? throw new MissingMethodException(m_Script.GetType().Name, method);
        return Inside(() => found.Invoke(m_Script, arguments));
    }

    public T Call<T>(string method, params object?[] arguments) => (T)Call(method, arguments)!;

    public void Dispose()
    {
        Inside(() => { (m_Script as IDisposable)?.Dispose(); return 0; });
        s_Free.Push(m_Context);
    }

    /// <summary>Awaits inside the program must come back to its own loop.</summary>
    T Inside<T>(Func<T> work)
    {
        var outer = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(m_Synchronization);
        try { return work(); }
        catch (TargetInvocationException e)
        {
            ExceptionDispatchInfo.Throw(e.InnerException!);
            throw;
        }
        finally
        {
            m_Synchronization = SynchronizationContext.Current;
            SynchronizationContext.SetSynchronizationContext(outer);
        }
    }

    sealed class OwnAssemblies(string folder) : AssemblyLoadContext("Separate program")
    {
        protected override Assembly? Load(AssemblyName name)
        {
            string path = Path.Combine(folder, name.Name + ".dll");
            return name.Name!.StartsWith("PawBrawl.") && File.Exists(path) ? LoadFromAssemblyPath(path) : null;
        }
    }
}
