using System.Numerics;

namespace PawBrawl.Match.Walking;

/// <summary>Finds gaps in front of somebody who runs, and lets him jump when the far edge is near enough.</summary>
public static class AutoJumpDetector
{
    const float c_FirstSample = 0.6f, c_SampleDistance = 0.5f, c_Edge = 0.6f, c_Below = 5;
    const int c_Directions = 5;

    /// <summary>True when he jumps.</summary>
    public static bool Detect(Navigator navigator)
    {
        if (navigator.RigidBody is not { } body)
        {
            TQLog.Error("navigator or its rigidbody is null");
            return false;
        }
        return !Cast.Down(body.Position.Up(5), 20, AWMask.NotAutoJumpable)
            && Cast.Down(body.Position.Up(0.1f), 0.4f, AWMask.JumpStart)
            && DetectJump(navigator);
    }

    /// <summary>An avatar also looks a little to both sides.</summary>
    static bool DetectJump(Navigator navigator)
    {
        var forward = navigator.Forward;
        if (!navigator.NavConf.IsVoduz) return DetectJumpInDirection(navigator, forward);
        float angle = MathF.Atan2(forward.Z, forward.X) - MathF.PI / 4;
        for (int i = 0; i < c_Directions; i++)
        {
            var (sin, cos) = MathF.SinCos(angle + i * MathF.PI / 10);
            if (DetectJumpInDirection(navigator, new Vector3(cos, 0, sin))) return true;
        }
        return false;
    }

    static bool DetectJumpInDirection(Navigator navigator, Vector3 direction)
    {
        float highest = navigator.NavConf.MaxJumpHeight, farthest = navigator.NavConf.MaxJumpDistance;
        float length = highest + c_Below, first = 0, last = 0;
        var top = navigator.RigidBody.Position.Up(highest);
        bool isInGap = false;
        for (float s = c_FirstSample; s < farthest; s += c_SampleDistance)
        {
            var from = top + direction * s;
            bool hasGround = Cast.Down(from, length, AWMask.JumpEnd, out var hit);
            float depth = hasGround ? hit.Distance : length;
            if (s == c_FirstSample) first = depth;
            else
            {
                isInGap |= last - depth < -c_Edge || Cast.Down(from, length, AWMask.JumpHole, out var hole) && hole.Distance < depth;
                if (!isInGap) return false; // it must open right at the feet
                if (last - depth > c_Edge)
                {
                    navigator.Jump(Math.Min(highest, 0.2f * s + Math.Abs(first - depth) + 0.15f));
                    return true;
                }
            }
            last = depth;
        }
        return false;
    }
}
