using System.Reflection;
using PawBrawl.Netplay.Sessions;

namespace PawBrawl.Netplay;

/// <summary>
/// Written by the generator: changes with every networked member and call of the assembly and of those below it, and with
/// the enums in them.
/// </summary>
[AttributeUsage(AttributeTargets.Assembly)]
public sealed class NetworkSchemaAttribute(string hash) : Attribute
{
    public string Hash { get; } = hash;

    /// <summary>With the form of the packets. Empty for an assembly without networked members.</summary>
    public static string Of(Assembly assembly) => assembly.GetCustomAttribute<NetworkSchemaAttribute>() is { Hash: var hash } ? $"{hash}.{Greeting.c_Form}" : "";
}
