using System.Reflection;

namespace PawBrawl.Match.Units;

/// <summary>On which programs an ability exists.</summary>
public enum EAbilityPlace
{
    Everywhere,
    Host,

    /// <summary>Whose avatar it is, with or without a window.</summary>
    Player,

    /// <summary>Programs with a window.</summary>
    Screen,
    PlayerScreen,
}

/// <summary>
/// The ability is made by itself with every unit of that kind, so that the unit need not know it: what is seen and heard of
/// it, what the match makes of its deeds. Its constructor takes the unit; it is updated and shut down like those that the unit has added itself.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class AbilityOfAttribute<TUnit>(EAbilityPlace place = EAbilityPlace.Everywhere) : AbilityAttribute(typeof(TUnit), place) where TUnit : UnitNetworker;

public abstract class AbilityAttribute(Type unit, EAbilityPlace place) : Attribute
{
    static (Type Type, AbilityAttribute Of)[]? s_All;

    internal static IEnumerable<TQObject> MakeFor(UnitNetworker unit)
    {
        s_All ??= [.. typeof(AbilityAttribute).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(TQObject)))
            .Select(static type => (type, type.GetCustomAttribute<AbilityAttribute>()!)).Where(static found => found.Item2 != null)];
        foreach (var (type, of) in s_All)
            if (of.Fits(unit)) yield return (TQObject)Activator.CreateInstance(type, [unit])!;
    }

    bool Fits(UnitNetworker candidate) => unit.IsInstanceOfType(candidate) && place switch
    {
        EAbilityPlace.Host => candidate.HasStateAuthority,
        EAbilityPlace.Player => IsMine(candidate),
        EAbilityPlace.Screen => !World.Options.Headless,
        EAbilityPlace.PlayerScreen => IsMine(candidate) && !World.Options.Headless,
        _ => true,
    };

    static bool IsMine(UnitNetworker candidate) => candidate is VoduzNetworker { IsLocalPlayer: true };
}
