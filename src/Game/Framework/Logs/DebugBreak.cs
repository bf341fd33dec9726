using System.Diagnostics;

namespace PawBrawl.Framework.Logs;

/// <summary>Stops a developer's debugger at a reported fault. Without one nothing happens, so no server ever stands still.</summary>
public static class DebugBreak
{
    [DebuggerHidden]
    public static void Request()
    {
        if (Debugger.IsAttached) Debugger.Break();
    }
}
