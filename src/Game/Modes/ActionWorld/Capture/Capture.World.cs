using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.App.Timing;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Graphics.Cameras;
using PawBrawl.Match.Fighters.Navigation;

namespace PawBrawl.Modes.ActionWorld.Capture;

/// <summary>How the world is looked at, and how fast it goes.</summary>
public sealed partial class Capture
{
    const float c_NearFocus = 0.1f, c_FocusSpeed = 7;

    /// <summary>Degrees from the best view to others, if something stands in the way.</summary>
    static readonly float[] s_Views = [0, 180, 40, -40, 140, -140, 90, -90];

    double m_OriginalDeltaTime;
    bool m_BrainIgnoredTimeScale;
    CameraOrbit? m_CameraTransposer;
    ECameraFocus m_CameraFocus;
    Vector3 m_CameraCurrentFocus;

    enum ECameraFocus { Center, Buddy, Voduz }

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
        LookFromTheSide();
    }

    void GiveWorldBack()
    {
        m_Stoped = true;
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
        var way = target - m_CameraCurrentFocus;
        m_CameraCurrentFocus = way.Length() < c_NearFocus ? target : m_CameraCurrentFocus + way * Math.Min(1, c_FocusSpeed * World.Clock.Delta);
        Object.Position = m_CameraCurrentFocus;
    }
}
