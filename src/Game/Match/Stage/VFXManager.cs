using PawBrawl.Engine.Animation;

namespace PawBrawl.FX.Manager;

/// <summary>The lasting effects of this peer.</summary>
public static partial class VFXManager
{
    static readonly Dictionary<FxKey, SceneObject> m_RunningLoopFX = [];

    /// <summary>With each effect that this peer shows, and the key of a lasting one.</summary>
    public static event Action<SceneObject, FxKey?>? OnCreateFX;

    /// <summary>An effect that already has the key stays in the scene, but nobody can end it by the key any more.</summary>
    public static void AddRunningLoopFX(FxKey key, SceneObject effect) => m_RunningLoopFX[key] = effect;

    public static void RemoveLoopFX(FxKey key)
    {
        if (m_RunningLoopFX.Remove(key, out var effect) && effect is { IsDestroyed: false, ActiveInHierarchy: true }) effect.Destroy();
    }

    /// <summary>Lets an effect that has an animator go on to its next part. Waits for its first user.</summary>
    public static void TriggerFXAnimator(FxKey key, string trigger)
    {
        if (m_RunningLoopFX.GetValueOrDefault(key).Live()?.GetBelow<Animator>() is { } animator) animator.SetTrigger(trigger);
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
