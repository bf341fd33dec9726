using System.Numerics;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace PawBrawl.Engine.Content;

/// <summary>
/// Reads and writes a property by plain calls. Through reflection most of a copy's time went into them: a screen has ten thousand values.
/// Only of kinds that are compiled with the program, so that none is compiled while one plays.
/// </summary>
abstract class Accessors
{
    /// <summary>None for a value of another kind.</summary>
    public static Accessors? Of(PropertyInfo property)
    {
        if (property is not { GetMethod: { } get, SetMethod: { } set, DeclaringType: { IsValueType: false } }) return null;
        var kind = property.PropertyType.IsEnum ? Enum.GetUnderlyingType(property.PropertyType) : property.PropertyType;
        return !kind.IsValueType ? new Accessors<object?>(get, set, kind, static (a, b) => Equals(a, b))
            : kind == typeof(bool) ? new Accessors<bool>(get, set, kind, static (a, b) => a == b)
            : kind == typeof(int) ? new Accessors<int>(get, set, kind, static (a, b) => a == b)
            : kind == typeof(float) ? new Accessors<float>(get, set, kind, static (a, b) => a == b)
            : kind == typeof(Vector2) ? new Accessors<Vector2>(get, set, kind, static (a, b) => a == b)
            : kind == typeof(Vector3) ? new Accessors<Vector3>(get, set, kind, static (a, b) => a == b)
            : kind == typeof(Vector4) ? new Accessors<Vector4>(get, set, kind, static (a, b) => a == b)
            : kind == typeof(Color) ? new Accessors<Color>(get, set, kind, static (a, b) => a == b)
            : kind == typeof(Color?) ? new Accessors<Color?>(get, set, kind, static (a, b) => a == b)
            : null;
    }

    /// <summary>What is the same already is left alone: many a change has others to do in its wake.</summary>
    public abstract void Copy(object from, object to);
}

sealed class Accessors<T>(MethodInfo get, MethodInfo set, Type kind, Func<T, T, bool> isSame) : Accessors
{
    // The owner's class is known to whoever calls, and a reference is a reference. With casts instead, each class would need accessors of its own,
    // and those take four times as long at their first use.
    readonly Func<object, T> m_Get = Unsafe.As<Func<object, T>>(get.CreateDelegate(typeof(Func<,>).MakeGenericType(get.DeclaringType!, kind)));
    readonly Action<object, T> m_Set = Unsafe.As<Action<object, T>>(set.CreateDelegate(typeof(Action<,>).MakeGenericType(set.DeclaringType!, kind)));

    public T Get(object owner) => m_Get(owner);
    public void Set(object owner, T value) => m_Set(owner, value);

    public override void Copy(object from, object to)
    {
        var value = m_Get(from);
        if (!isSame(value, m_Get(to))) m_Set(to, value);
    }
}
