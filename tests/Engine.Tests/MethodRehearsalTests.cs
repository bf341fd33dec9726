/*
 * Checks that methods rehearsed from the assembly's written list need no compiling when they are
 * first called. The runtime's count of compiled methods is read before and after Use, which calls
 * a virtual method of a generic class and a generic method.
 */
using System.Runtime;
using System.Runtime.CompilerServices;
using PawBrawl.Engine.Programs;

namespace PawBrawl.Engine.Tests;

public sealed class MethodRehearsalTests
{
    enum EKind { None }

    class Shelf<T>
    {
        public virtual T Take(T thing) => thing;
        public static int Count<TThing>(TThing thing) => thing is EKind ? 1 : 2;
    }

    /// <summary>One that others may override, and a generic one. The list also has lines that nothing answers to.</summary>
    [Fact]
    public void WhatIsWrittenDownIsNotCompiledUnderAPlayersEyes()
    {
        // Compiles Use itself beforehand, or its own compilation would be counted.
        RuntimeHelpers.PrepareMethod(((Action)Use).Method.MethodHandle);
        MethodRehearsal.RunWritten(typeof(MethodRehearsalTests).Assembly, TestContext.Current.CancellationToken);
        // Counts this thread only, so tests running beside this one do not disturb the number.
        long before = JitInfo.GetCompiledMethodCount(currentThread: true);
        Use();
        Assert.Equal(before, JitInfo.GetCompiledMethodCount(currentThread: true));
    }

    static void Use()
    {
        new Shelf<EKind>().Take(EKind.None);
        Shelf<EKind>.Count(EKind.None);
    }
}
