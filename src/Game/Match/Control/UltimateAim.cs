using System.Numerics;
using PawBrawl.Match.Fighters.Buddies.Invoking;
using PawBrawl.Match.Fighters.Navigation;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Skills;
using PawBrawl.Match.Skills.Spells;
using PawBrawl.Match.Tools;

namespace PawBrawl.Match.Control;

/// <summary>
/// While the player at this program chooses where his ultimate shall go: shows it there, and how far he reaches. A button or a
/// key begins it, moves it, and ends it by <see cref="Confirm"/> or <see cref="Cancel"/>. One that needs no aim shows nothing.
/// </summary>
public sealed class UltimateAim
{
    readonly SSUltimateUI m_Rules = SkillSystemManager.GetSSSpell(Avatar.Ultimate).Live()?.UltimateUI ?? new();
    readonly InvocationGhost? m_Ghost;
    readonly SceneObject? m_Reach;
    Vector3 m_Place;

    public UltimateAim()
    {
        if (m_Rules.Mode == EUltimateUI.Angle) m_Reach = m_Rules.AngleDecalPrefab.Live()?.Copy();
        if (m_Rules.Mode == EUltimateUI.DragAndDrop)
        {
            m_Ghost = BuddyResourcesHelper.GenerateInvocationGhost(Avatar.Ultimate);
            m_Reach = BuddyResourcesHelper.GenerateLimitDecal(m_Rules.DragAndDropRange);
        }
        MoveTo(Avatar.Object.Position);
    }

    /// <summary>Some go off around the avatar, wherever one points.</summary>
    public bool IsAimed => m_Rules.Mode != EUltimateUI.Click;

    /// <summary>It reaches so far. The host has the last word.</summary>
    public bool IsValid => m_Rules.Mode != EUltimateUI.DragAndDrop || Vector3.Distance(m_Place, Avatar.Object.Position) <= m_Rules.DragAndDropRange;

    static VoduzNetworker Avatar => VoduzNetworker.MainPlayer;
    Vector3 Way => (m_Place - Avatar.Object.Position).NoY().NormalizedSafe();

    /// <summary>Also to be called when only the avatar has moved.</summary>
    public void MoveTo(Vector3 place)
    {
        m_Place = Cast.OntoSurface(place, AWMask.FlyOver);
        if (m_Reach != null) m_Reach.Place(Avatar.Object.Position, m_Rules.Mode == EUltimateUI.Angle ? Angles.Facing(Way) : Quaternion.Identity);
        if (m_Ghost == null) return;
        m_Ghost.SetInvalidPlace(!IsValid);
        m_Ghost.Object.Position = m_Place;
    }

    /// <summary>False, and nothing happens, where it does not reach.</summary>
    public bool Confirm()
    {
        Cancel();
        if (!IsValid) return false;
        PlayerControls.Ultimate(m_Rules.Mode switch
        {
            EUltimateUI.DragAndDrop => m_Place,
            EUltimateUI.Angle => Way,
            _ => null,
        });
        return true;
    }

    public void Cancel()
    {
        if (m_Ghost != null) m_Ghost.Object.Destroy();
        if (m_Reach != null) m_Reach.Destroy();
    }
}
