using System.Numerics;
using PawBrawl.Engine.Graphics.Cameras;
using PawBrawl.Engine.Physics;

namespace PawBrawl.App.Cameras;

public sealed partial class CameraManager
{
    const float c_ShakeDistanceMax = 30, c_Sight = 1000;
    const int c_DefaultLayer = 1;

    readonly List<DurableShake> m_DurableShakes = [];
    ImpulseSource? m_ImpulseSource;

    /// <summary>Shakes the picture. What happens at a place shakes by how near that is to what the camera looks at, whatever its force.</summary>
    /// <param name="duration">Seconds in which it goes on; 0 for once.</param>
    /// <param name="source">A lasting shake moves with it and ends when it is gone.</param>
    public static void Shake(float force, float duration = 0, Vector3? sourcePosition = null, SceneObject? source = null)
    {
        if (s_Instance == null || s_Instance.m_ImpulseSource == null) return;
        if (duration > 0) s_Instance.m_DurableShakes.Add(new(force, duration, source));
        s_Instance.m_ImpulseSource.Generate(sourcePosition is { } place ? GetDistanceFactor(place) : force);
    }

    void UpdateShake()
    {
        for (int i = 0; i < m_DurableShakes.Count;)
            if (m_DurableShakes[i].UpdateShake()) m_DurableShakes.RemoveAt(i); else i++;
    }

    /// <summary>1 where the camera looks, 0 from 30 units on; only x and y count.</summary>
    static float GetDistanceFactor(Vector3 position)
    {
        var camera = Camera!.Object;
        var seen = PhysicsWorld.Current.Ray(camera.Position, camera.Forward, c_Sight, c_DefaultLayer, out var hit) ? hit.Point : camera.Position;
        return 1 - Math.Min(new Vector2(position.X - seen.X, position.Y - seen.Y).Length() / c_ShakeDistanceMax, 1);
    }
}
