using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;

namespace PawBrawl.Match.Control;

/// <summary>What the player at this program wants of his avatar. The match's screen and the devices write it.</summary>
public static class PlayerControls
{
    /// <summary>A direction on the ground; 1 is full speed.</summary>
    public static Vector2 Move { get => MayMove && !IsSpokenTo ? field : Vector2.Zero; set; }

    /// <summary>He keeps the button down: one blow follows the other.</summary>
    public static bool HoldsAttack { get => field && MayAttack && !IsSpokenTo; set; }

    /// <summary>Off as long as a lesson keeps it from him, whatever he presses.</summary>
    public static bool MayMove { get; set; } = true;
    public static bool MayAttack { get; set; } = true;

    /// <summary>As long as somebody speaks to him, nothing that he presses reaches his avatar.</summary>
    public static bool IsSpokenTo { get; set; }

    /// <summary>He is choosing a place for something: sticks point there.</summary>
    public static bool IsPlacing { get; set; }

    public static event Action? OnAttack, OnReleaseTarget;

    /// <summary>An attack has gone to the host. With the seconds until the next one.</summary>
    public static event Action<float>? OnAttacked;

    /// <summary>A direction on the ground in which he aims.</summary>
    public static event Action<Vector2>? OnTargeting;
    public static event Action<EntityNetworker>? OnTapTarget;

    /// <summary>Which buddy, what of it, and where.</summary>
    public static event Action<EUnitType, EBuddyInvokerInput, Vector3>? OnBuddy;
    /// <summary>A place or a direction, as his ultimate wants it; none for one that he does not aim.</summary>
    public static event Action<Vector3?>? OnUltimate;

    public static void Attack()
    {
        if (MayAttack && !IsSpokenTo) OnAttack?.Invoke();
    }

    internal static void TellAttacked(float rest) => OnAttacked?.Invoke(rest);

    public static void Aim(Vector2 direction)
    {
        if (MayAttack && !IsSpokenTo) OnTargeting?.Invoke(direction);
    }

    public static void ReleaseAim() => OnReleaseTarget?.Invoke();

    public static void AskBuddy(EUnitType unit, EBuddyInvokerInput input, Vector3 place = default)
    {
        if (!IsSpokenTo) OnBuddy?.Invoke(unit, input, place);
    }

    public static void Ultimate(Vector3? gesture = null)
    {
        if (!IsSpokenTo) OnUltimate?.Invoke(gesture);
    }

    public static void Tap(EntityNetworker entity) => OnTapTarget?.Invoke(entity);
}
