using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.App.Timing;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Graphics.Cameras;
using PawBrawl.Match.Walking;
using PawBrawl.Modes.ActionWorld.Wild;

namespace PawBrawl.Modes.ActionWorld.Capture;

/// <summary>How the world is looked at, and how fast it goes.</summary>
public sealed partial class Capture
{
    const float c_NearFocus = 0.1f, c_FocusSpeed = 7;

    /// <summary>Units around both that others leave free.</summary>
    const float c_Room = 6;

    /// <summary>How high the camera stands, how far away, and how high above the ground it looks.</summary>
    static readonly (float Height, float Distance, float Focus)[] s_Shots = [(4, 10, 0), (2.6f, 7.6f, 0.6f), (1.9f, 5.4f, 0.72f), (0.6f, 7.6f, 1.15f)];

    /// <summary>Degrees from the best view to others, if something stands in the way.</summary>
    static readonly float[] s_Views = [0, 180, 40, -40, 140, -140, 90, -90];

    double m_OriginalDeltaTime;
    bool m_BrainIgnoredTimeScale;
    CameraOrbit? m_CameraTransposer;
    ECameraFocus m_CameraFocus;
    float m_FocusHeight;
    Vector3 m_CameraCurrentFocus;

    enum ECameraFocus { Center, Buddy, Voduz }

    /// <summary>Both from some way off; the creature in the middle of the picture; both at its sides, with room in between; or the creature from below, to be cheered.</summary>
    public enum EShot { Both, Buddy, Sides, Cheer }

    /// <summary>Degrees about the upright axis.</summary>
    [NotSetting]
    public float CameraAngle
    {
        get => m_CameraTransposer.Live()?.Heading ?? 0;
        set { if (m_CameraTransposer != null) m_CameraTransposer.Heading = value; }
    }

    /// <summary>On the ground.</summary>
    [NotSetting]
    public float CameraDistance
    {
        get => Math.Abs(m_CameraTransposer.Live()?.FollowOffset.Z ?? 0);
        set { if (m_CameraTransposer != null) m_CameraTransposer.FollowOffset = new(0, m_CameraTransposer.FollowOffset.Y, -Math.Abs(value)); }
    }

    public void FocusCameraOnCenter() => m_CameraFocus = ECameraFocus.Center;
    public void FocusCameraOnBuddy() => m_CameraFocus = ECameraFocus.Buddy;
    public void FocusCameraOnVoduz() => m_CameraFocus = ECameraFocus.Voduz;

    public void Frame(EShot shot)
    {
        var (height, distance, focus) = s_Shots[(int)shot];
        (m_CameraFocus, m_FocusHeight) = (shot is EShot.Buddy or EShot.Cheer ? ECameraFocus.Buddy : ECameraFocus.Center, focus);
        if (m_CameraTransposer != null) m_CameraTransposer.FollowOffset = new(0, height, -distance);
    }

    /// <param name="immediate">Jumps there instead of easing.</param>
    public void SetTimeScale(float scale, bool immediate)
    {
        TimeModule.SetTimeScale(scale, immediate);
        if (immediate) World.Clock.FixedStep = m_OriginalDeltaTime * World.Clock.TimeScale;
    }

    /// <summary>The avatar on the left and the creature on the right, if the land allows it.</summary>
    public void LookFromTheSide()
    {
        if (m_CameraTransposer == null) return;
        var way = (Buddy.Object.Position - Voduz.Object.Position).NoY().NormalizedSafe();
        float best = MathF.Atan2(way.Z, -way.X) * Angles.ToDegrees;
        var middle = (Buddy.Object.Position + Voduz.Object.Position) / 2 + Vector3.UnitY;
        float turn = Array.Find(s_Views, turn => !Cast.Ray(middle, SeenFrom(best + turn), SeenFrom(0).Length(), AWMask.CaptureObstacle, out _));
        CameraAngle = best + turn;

        Vector3 SeenFrom(float heading) => Vector3.Transform(m_CameraTransposer.FollowOffset, Angles.ToRotation(0, heading, 0));
    }

    void TakeWorld()
    {
        m_OriginalDeltaTime = World.Clock.FixedStep;
        m_CameraCurrentFocus = Voduz.Object.Position;
        Object.Position = m_CameraCurrentFocus;
        Buddy.IA?.Brain.Wait();
        if (!CameraManager.IsInstanciated) return;
        if (CameraManager.Instance.Brain is { } brain) (m_BrainIgnoredTimeScale, brain.IgnoreTimeScale) = (brain.IgnoreTimeScale, true);
        CameraManager.SwapCamera(ECameraType.QuickCapture, Object, Object, cut: false);
        m_CameraTransposer = CameraManager.CurrentVirtualCam.Live()?.Get<CameraOrbit>();
        m_CameraTransposer.IsValid("Capture.CameraTransposer");
        Frame(EShot.Both);
        LookFromTheSide();
        Bystanders.Clear((Buddy.Object.Position + Voduz.Object.Position) / 2, c_Room, Buddy);
    }

    void GiveWorldBack()
    {
        m_Stoped = true;
        Bystanders.Return();
        if (CameraManager.IsInstanciated && CameraManager.Instance.Brain.Live() is { } brain) brain.IgnoreTimeScale = m_BrainIgnoredTimeScale;
        SetTimeScale(1, immediate: true);
        World.Clock.FixedStep = m_OriginalDeltaTime;
    }

    void UpdateWorld()
    {
        World.Clock.FixedStep = m_OriginalDeltaTime * World.Clock.TimeScale;
        if (Buddy == null || Voduz == null) return;
        var (buddy, voduz) = (Buddy.Object.Position, Voduz.Object.Position);
        var target = m_CameraFocus switch { ECameraFocus.Buddy => buddy, ECameraFocus.Voduz => voduz, _ => (buddy + voduz) / 2 };
        target.Y += m_FocusHeight;
        var way = target - m_CameraCurrentFocus;
        // In real time like the camera itself, or it would arrive when the game is over.
        m_CameraCurrentFocus = way.Length() < c_NearFocus ? target : m_CameraCurrentFocus + way * Math.Min(1, c_FocusSpeed * World.Clock.RealDelta);
        Object.Position = m_CameraCurrentFocus;
    }
}
