using System.Numerics;
using PawBrawl.Engine.Graphics.Effects;

namespace PawBrawl.Match.Tools;

/// <summary>
/// Copies of what skills make many times a second. They rest, switched off, until they are wanted again; one that went with
/// its scene or its wearer is forgotten.
/// </summary>
public static class ReusedCopies
{
    static readonly Dictionary<SceneObject, Stack<SceneObject>> s_Resting = [];

    /// <summary>One at its place, as if it were new: its effects start from their beginning.</summary>
    public static SceneObject Take(SceneObject template, Vector3 position, Quaternion rotation, SceneObject? parent = null)
    {
        while (s_Resting.GetValueOrDefault(template) is { } resting && resting.TryPop(out var copy))
        {
            if (copy == null) continue;
            if (parent != null) copy.SetParent(parent, keepWorld: false);
            copy.Place(position, rotation);
            copy.SetActive(true);
            return copy;
        }
        return template.Copy(position, rotation, parent);
    }

    /// <summary>One that comes back by itself, if it has a <see cref="Lifetime"/>.</summary>
    public static SceneObject TakeForItsLifetime(SceneObject template, Vector3 position, Quaternion rotation, SceneObject? parent = null)
    {
        var copy = Take(template, position, rotation, parent);
        if (copy.Get<Lifetime>() is { Keeper: null } life) life.Keeper = o => Return(template, o);
        return copy;
    }

    public static void Return(SceneObject template, SceneObject copy)
    {
        copy.SetActive(false);
        if (copy.Parent != null) copy.SetParent(null);
        if (!s_Resting.TryGetValue(template, out var resting)) s_Resting[template] = resting = [];
        resting.Push(copy);
    }
}
