using System.Numerics;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Hud.Devices;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Hud.Buttons;

/// <summary>While an ultimate is aimed: shows on the ground where it will go, or which way.</summary>
sealed class UltimateAim
{
    readonly VoduzNetworker m_Avatar;
    readonly SSUltimateUI m_UltimateUI;
    readonly SceneObject? m_Decal, m_InvocationLimit;
    readonly InvocationGhost? m_InvocationGhost;

    public UltimateAim(VoduzNetworker avatar, SSUltimateUI ultimate)
    {
        (m_Avatar, m_UltimateUI) = (avatar, ultimate);
        if (IsPlace)
        {
            m_InvocationGhost = BuddyResourcesHelper.GenerateInvocationGhost(avatar.Ultimate);
            m_InvocationLimit = BuddyResourcesHelper.GenerateLimitDecal(ultimate.DragAndDropRange);
        }
        else if (ultimate.AngleDecalPrefab != null) m_Decal = ultimate.AngleDecalPrefab.Copy();
        else m_InvocationGhost = BuddyResourcesHelper.GenerateInvocationDirectionnalGhost();
        if (m_InvocationGhost != null) m_Decal = m_InvocationGhost.Object;
    }

    /// <summary>A place or a direction, as the ultimate wants it.</summary>
    public Vector3 Gesture { get; private set; }
    public bool IsValid { get; private set; }

    /// <summary>Degrees from the right, on the screen.</summary>
    public float ScreenAngle { get; private set; }

    bool IsPlace => m_UltimateUI.Mode == EUltimateUI.DragAndDrop;

    /// <summary>Where the next blow would go; none without a target in reach.</summary>
    public static Vector3? AtBestTarget(VoduzNetworker avatar, SSUltimateUI ultimate)
    {
        if (avatar.AutoAttackTarget is not { } target) return null;
        var way = (target.Object.Position - avatar.Object.Position).NoY();
        if (ultimate.Mode == EUltimateUI.Angle) return way;
        return ultimate.Mode == EUltimateUI.DragAndDrop && CanDrop(avatar, target.Object.Position, ultimate.DragAndDropRange) ? target.Object.Position : null;
    }

    public void MoveTo(Area button, AimPointer pointer)
    {
        var feet = m_Avatar.Object.Position;
        if (IsPlace)
        {
            Gesture = ActionButtonHelper.GetAimedPosition(button, pointer, m_UltimateUI.DragAndDropRange);
            IsValid = CanDrop(m_Avatar, Gesture, m_UltimateUI.DragAndDropRange);
            if (m_InvocationLimit != null) m_InvocationLimit.Position = feet;
            m_InvocationGhost.Live()?.SetInvalidPlace(!IsValid);
            if (m_Decal != null) m_Decal.Position = Gesture;
            return;
        }
        var drag = pointer.Stick ?? ActionButtonHelper.GetDirection(button, pointer.Place);
        // The mouse also says a direction from beyond the arena's floor.
        var direction = pointer is { IsKey: true, Stick: null } && GroundPointer.At(m_Avatar, pointer.Place) is { } place ? (place - feet).XZ() : GroundPointer.Turn(drag);
        IsValid = direction != Vector2.Zero;
        if (!IsValid) return;
        direction = Vector2.Normalize(direction);
        ScreenAngle = MathF.Atan2(drag.Y, drag.X) * Angles.ToDegrees;
        Gesture = direction.ToVector3XZ();
        m_Decal.Live()?.Place(feet, Angles.Facing(Gesture));
    }

    public void Show(bool shown)
    {
        m_Decal.Live()?.SetActive(shown);
        m_InvocationLimit.Live()?.SetActive(shown);
    }

    public void End()
    {
        m_Decal.Live()?.Destroy();
        m_InvocationLimit.Live()?.Destroy();
    }

    static bool CanDrop(VoduzNetworker avatar, Vector3 place, float range) =>
        Vector3.Distance(avatar.Object.Position, place) <= range && Landing.IsAllowed(place);
}
