using System.Runtime.CompilerServices;
using System.Text.Json;

namespace PawBrawl.Backend.Hosted;

/// <summary>Writes a request of every kind to nobody. What writes one is made and compiled at its first use, which can hold up a frame for 20 ms.</summary>
public static class HostedRehearsal
{
    /// <summary>Takes half a second; on any thread.</summary>
    public static void Run()
    {
        foreach (var type in typeof(HostedRequest<>).Assembly.GetTypes())
        {
            if (type.BaseType is not { IsGenericType: true } form || form.GetGenericTypeDefinition() != typeof(HostedRequest<>)) continue;
            JsonSerializer.Serialize(RuntimeHelpers.GetUninitializedObject(type), type, HostedClient.Sent);
        }
    }
}
