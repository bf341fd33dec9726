using System.Diagnostics.CodeAnalysis;

namespace PawBrawl.Framework.Extensions;

public static partial class EngineTypeExtensions
{
    /// <summary>
    /// Whether an object is there and, for engine objects, not destroyed. If not, its name is logged and the caller skips its work.
    /// </summary>
    public static bool IsValid([NotNullWhen(true)] this object? obj, string objName, bool debugBreak = true, object? context = null, bool logError = true)
    {
        if (!obj.IsNull()) return true;
        if (!logError) return false;
        TQLog.Error(objName + " is invalid", context);
        if (debugBreak) DebugBreak.Request();
        return false;
    }

    public static bool IsNonNull([NotNullWhen(true)] this object? obj) => !obj.IsNull();

    /// <summary>The object as an interface it has, or none when it is destroyed.</summary>
    public static T? SafeConvert<T>(this object? obj) where T : class
    {
        if (obj is not T converted) return null;
        if (obj.IsNull())
        {
            TQLog.Warning($"The interface object {obj} was \"empty\"");
            return null;
        }
        if (!typeof(T).IsInterface) TQLog.Warning("SafeConvert is uselesswith non-interface type - used here: " + typeof(T).Name);
        return converted;
    }

    /// <summary>Clears a kept reference whose object is destroyed; tells whether it is still set.</summary>
    public static bool SafeConvert<T>(ref T? reference) where T : class => (reference = reference.SafeConvert<T>()) != null;

    /// <summary>A line of its own behind that many tabs.</summary>
    public static string IndentLine(this string str, int indentLevel) => new string('\t', indentLevel) + str + "\n";
}
