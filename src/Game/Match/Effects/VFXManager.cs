namespace PawBrawl.FX.Manager;

/// <summary>The lasting effects of this peer.</summary>
public static partial class VFXManager
{
    static readonly Dictionary<FxKey, SceneObject> m_RunningLoopFX = [];

    /// <summary>An effect that already has the key stays in the scene, but nobody can end it by the key any more.</summary>
    public static void AddRunningLoopFX(FxKey key, SceneObject effect) => m_RunningLoopFX[key] = effect;

    public static void RemoveLoopFX(FxKey key)
    {
        if (m_RunningLoopFX.Remove(key, out var effect) && effect is { IsDestroyed: false, ActiveInHierarchy: true }) effect.Destroy();
    }

    /// <summary>Ends all that belongs to one networked object.</summary>
    public static void RemoveFXFamily(string family)
    {
        foreach (var (key, effect) in m_RunningLoopFX)
        {
            if (key.FamilyID != family) continue;
            m_RunningLoopFX.Remove(key); // allowed while walking
            effect.Destroy();
        }
    }
}
