namespace PawBrawl.Framework.Machines;

/// <summary>
/// The state is made by itself with the machine of that owner, so nobody lists it. Its constructor takes nothing. States
/// that need something of their owner are made by him.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false, AllowMultiple = true)]
public sealed class StateOfAttribute<TOwner> : Attribute;

public static class OwnStates
{
    static Type[]? s_States;

    /// <summary>Makes and registers every state that is marked as the owner's.</summary>
    public static void RegisterStatesOf<TOwner>(this FSM fsm)
    {
        s_States ??= [.. typeof(OwnStates).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(FSMState)))];
        foreach (var type in s_States)
            if (type.IsDefined(typeof(StateOfAttribute<TOwner>), inherit: false)) fsm.RegisterState((FSMState)Activator.CreateInstance(type)!);
    }
}
