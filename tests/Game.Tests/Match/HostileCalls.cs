using System.Numerics;
using System.Reflection;
using PawBrawl.Netplay;
using PawBrawl.Netplay.Replication;

namespace PawBrawl.Game.Tests.Match;

/// <summary>A changed game: it calls whatever there is, as whoever it likes, with whatever comes to its mind.</summary>
sealed class HostileCalls(int seed)
{
    const int c_Poses = 200;

    static readonly string[] s_Words = ["", "1", "2", "c8", "Red", "TennisBall", "MeateorCreator", "EmoticonLaugh", "Jump +600", "KillAll", "<size=900>", new('x', 300)];

    readonly Random m_Random = new(seed);

    public int Made { get; private set; }

    public void MakeSome(NetworkRunner runner, int calls)
    {
        for (; calls > 0; calls--)
        {
            var objects = runner.Objects.Where(o => m_Random.Next(4) == 0 || o.HasInputAuthority || o.InputAuthority.IsNone).ToList();
            var o = objects[m_Random.Next(objects.Count)];
            if (o.Behaviours.Count == 0) continue;
            var part = o.Behaviours[m_Random.Next(o.Behaviours.Count)];
            var methods = part.GetType().GetMethods().Where(static method => method.GetCustomAttribute<RpcAttribute>() != null).ToArray();
            if (methods.Length > 0) Make(o, part, methods[m_Random.Next(methods.Length)]);
        }
    }

    void Make(NetworkObject o, NetworkBehaviour part, MethodInfo method)
    {
        var world = (NetworkWorld)typeof(NetworkObject).GetProperty("World", BindingFlags.NonPublic | BindingFlags.Instance)!.GetValue(o)!;
        var self = world.LocalPlayer;
        // Whoever only ever poses as others is soon put out.
        world.LocalPlayer = m_Random.Next(c_Poses) switch { 0 => o.InputAuthority, 1 => o.StateAuthority, _ => self };
        try
        {
            method.Invoke(part, [.. method.GetParameters().Select(parameter => Invent(parameter.ParameterType))]);
            Made++;
        }
        catch (TargetInvocationException) { } // it harms itself at most
        finally { world.LocalPlayer = self; }
    }

    object? Invent(Type type) =>
        type.IsEnum ? Enum.ToObject(type, m_Random.Next(-2, 12))
        : type == typeof(int) ? m_Random.Next(4) == 0 ? int.MinValue : m_Random.Next(-2, 200)
        : type == typeof(bool) ? m_Random.Next(2) == 0
        : type == typeof(float) ? Number()
        : type == typeof(double) ? (double)Number()
        : type == typeof(Vector2) ? new Vector2(Number(), Number())
        : type == typeof(Vector3) ? new Vector3(Number(), Number(), Number())
        : type == typeof(PlayerRef) ? new PlayerRef(m_Random.Next(-1, 103))
        : type == typeof(string) ? s_Words[m_Random.Next(s_Words.Length)]
        : null;

    float Number() => m_Random.Next(5) switch { 0 => 0, 1 => 1e9f, 2 => -1e9f, _ => m_Random.NextSingle() * 20 - 10 };
}
