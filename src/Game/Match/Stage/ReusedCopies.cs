using System.Numerics;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Graphics.Effects;

namespace PawBrawl.Match.Stage;

/// <summary>
/// Copies of what skills make many times a second. They rest, switched off, until they are wanted again; one that went with
/// its scene is forgotten.
/// </summary>
public static class ReusedCopies
{
    static readonly Dictionary<SceneObject, Stack<SceneObject>> s_Resting = [];

    /// <summary>One at its place, as if it were new: its effects start from their beginning.</summary>
    public static SceneObject Take(SceneObject template, Vector3 position, Quaternion rotation)
    {
        while (s_Resting.GetValueOrDefault(template) is { } resting && resting.TryPop(out var copy))
        {
            if (copy == null) continue;
            copy.LocalScale = template.LocalScale;
            copy.Place(position, rotation);
            copy.SetActive(true);
            if (copy.GetBelow<Animator>() is { } animator) animator.Controller = animator.Controller; // from its first state on
            return copy;
        }
        return template.Copy(position, rotation);
    }

    /// <summary>One that comes back by itself, if it has a <see cref="Lifetime"/>.</summary>
    public static SceneObject TakeForItsLifetime(SceneObject template, Vector3 position, Quaternion rotation)
    {
        var copy = Take(template, position, rotation);
        if (copy.Get<Lifetime>() is { Keeper: null } life) life.Keeper = o => Return(template, o);
        return copy;
    }

    public static void Return(SceneObject template, SceneObject copy)
    {
        copy.SetActive(false);
        if (s_Resting.Count == 0) World.Scenes.Unloaded += Forget;
        if (!s_Resting.TryGetValue(template, out var resting)) s_Resting[template] = resting = [];
        resting.Push(copy);
    }

    /// <summary>Each match reads its templates anew, so nobody would ask for these again.</summary>
    static void Forget(Scene gone)
    {
        foreach (var (template, resting) in s_Resting)
            if (resting.All(static copy => copy == null)) s_Resting.Remove(template); // allowed while walking
        if (s_Resting.Count == 0) World.Scenes.Unloaded -= Forget;
    }
}
