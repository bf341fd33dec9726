using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.Loader;

namespace PawBrawl.Harness;

/// <summary>
/// Puts every static of the program back to what it was before the first test. That works because a static starts as
/// null, a constant or an empty collection; <see cref="Refused"/> names those that do not.
/// </summary>
public static class Statics
{
    const BindingFlags c_Statics = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static List<(FieldInfo Field, object? Start)>? s_Fields;
    static List<string> s_Refused = [];

    public static void Remember()
    {
        if (s_Fields != null) return;
        s_Fields = [];
        foreach (var type in ProgramTypes())
        {
            if (type.GetFields(c_Statics) is not { Length: > 0 } fields) continue;
            RuntimeHelpers.RunClassConstructor(type.TypeHandle);
            s_Fields.AddRange(fields.Where(f => !f.IsLiteral && IsOurs(f) && MayChange(f)).Select(f => (f, f.GetValue(null))));
        }
        // Now, since tests fill the collections.
        s_Refused = [.. s_Fields.Where(f => !CanBePutBack(f.Start)).Select(f => $"{f.Field.DeclaringType}.{f.Field.Name}")];
    }

    public static void PutBack()
    {
        foreach (var (field, start) in s_Fields!)
        {
            if (start is IEnumerable and not string) Empty(field.GetValue(null) ?? start);
            if (!field.IsInitOnly) field.SetValue(null, start);
        }
    }

    /// <summary>Changeable statics that start as something which cannot be put back.</summary>
    public static List<string> Refused()
    {
        Remember();
        return s_Refused;
    }

    static bool CanBePutBack(object? start) => start switch
    {
        null or string or ValueType => true,
        Delegate => false,
        Array { Length: 0 } => true,
        ICollection c => c.Count == 0,
        IEnumerable e => !e.GetEnumerator().MoveNext(),
        _ => false,
    };

    /// <summary>Properties without a field of their own count; what the compiler keeps for itself does not.</summary>
    static bool IsOurs(FieldInfo f) => !f.Name.StartsWith('<') || f.Name.EndsWith("k__BackingField");

    /// <summary>Read-only values, arrays of constants and immutable objects stay what they are by themselves.</summary>
    static bool MayChange(FieldInfo f) => !f.IsInitOnly || f.FieldType.GetMethod("Clear", []) != null;

    static void Empty(object collection) => collection.GetType().GetMethod("Clear", [])?.Invoke(collection, null);

    static IEnumerable<Type> ProgramTypes()
    {
        var seen = new HashSet<Type>();
        // A test may run several programs side by side, each with assemblies of its own.
        var context = AssemblyLoadContext.GetLoadContext(typeof(Statics).Assembly)!;
        foreach (var assembly in WithReferences(context))
        {
            var name = assembly.GetName().Name!;
            if (!name.StartsWith("PawBrawl.") || name.EndsWith("Tests") || name.EndsWith("EndToEnd") || name == typeof(Statics).Assembly.GetName().Name) continue;
            foreach (var type in assembly.GetTypes())
                // Singletons keep their instance in a generic base class, one set of statics per closed type.
                for (var t = type; t != null && t.Assembly.GetName().Name!.StartsWith("PawBrawl."); t = t.BaseType)
                    if (!t.ContainsGenericParameters && seen.Add(t)) yield return t;
        }
    }

    /// <summary>Our assemblies, also those that nothing has used yet.</summary>
    static HashSet<Assembly> WithReferences(AssemblyLoadContext context)
    {
        HashSet<Assembly> found = [];
        Stack<Assembly> left = new(context.Assemblies.Where(a => a.GetName().Name!.StartsWith("PawBrawl.")));
        while (left.TryPop(out var assembly))
            if (found.Add(assembly))
                foreach (var name in assembly.GetReferencedAssemblies().Where(n => n.Name!.StartsWith("PawBrawl."))) left.Push(context.LoadFromAssemblyName(name));
        return found;
    }
}
