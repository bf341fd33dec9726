using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Match.Control;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Minds;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Summoning;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Hud.Devices;

/// <summary>
/// While the player at this program chooses where a buddy shall come: shows its ghost and how far he reaches. A button or a key
/// begins it, moves it, and ends it by <see cref="Confirm"/> or <see cref="Cancel"/>.
/// </summary>
public sealed class InvocationAim
{
    const float c_Step = 0.5f;

    readonly EUnitType m_Unit;
    readonly InvocationGhost? m_Ghost;
    readonly SceneObject? m_Limit;

    public InvocationAim(EUnitType unit)
    {
        m_Unit = unit;
        m_Ghost = BuddyResourcesHelper.GenerateInvocationGhost();
        m_Limit = BuddyResourcesHelper.GenerateLimitDecal(BuddyInvoker.InvocationDistanceMax);
        if (Avatar.BuddyTeam.TryGetValue(unit, out var buddy) && EntrySkillState.RunsOn(buddy.IDBuddy)) m_Ghost.Live()?.ShowDash();
        MoveTo(Avatar.Object.Position);
    }

    /// <summary>It can come there. The host has the last word.</summary>
    public bool IsValid { get; private set; }
    public Vector3 Place { get; private set; }

    static VoduzNetworker Avatar => VoduzNetworker.MainPlayer;

    /// <summary>Also to be called when only the avatar has moved.</summary>
    public void MoveTo(Vector3 place)
    {
        var feet = Avatar.Object.Position;
        Place = place;
        IsValid = CanComeTo(place);
        if (m_Limit != null) m_Limit.Position = feet;
        if (m_Ghost == null) return;
        m_Ghost.SetInvalidPlace(!IsValid);
        m_Ghost.Object.Place(place, Angles.Facing((place - feet).NoY()));
    }

    /// <summary>Where it cannot come, it comes as near as it can, on the line from the avatar.</summary>
    public void MoveTowards(Vector3 place)
    {
        var feet = Avatar.Object.Position;
        var way = place - feet;
        float length = way.Length();
        for (float distance = length; distance > 0; distance -= c_Step)
            if (CanComeTo(feet + way * (distance / length)))
            {
                MoveTo(feet + way * (distance / length));
                return;
            }
        MoveTo(place);
    }

    /// <summary>Whether the player sees it at all.</summary>
    public void Show(bool shown)
    {
        if (shown) m_Ghost.Live()?.ShowDecalProjector();
        else m_Ghost.Live()?.HideDecalProjector();
        m_Limit.Live()?.SetActive(shown);
    }

    /// <summary>False, and nothing happens, where it cannot come.</summary>
    public bool Confirm()
    {
        Cancel();
        if (IsValid) PlayerControls.AskBuddy(m_Unit, EBuddyInvokerInput.Invocation, Place);
        return IsValid;
    }

    public void Cancel()
    {
        if (m_Ghost != null) m_Ghost.Object.Destroy();
        if (m_Limit != null) m_Limit.Destroy();
    }

    static bool CanComeTo(Vector3 place) => BuddyInvoker.InvocationIsValide(Avatar, place) && BuddyInvoker.DetectObstaclesOnSpawnPosition(place) != null;
}
