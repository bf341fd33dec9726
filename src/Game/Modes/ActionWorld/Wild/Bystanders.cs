using System.Numerics;
using PawBrawl.Match.Bodies;

namespace PawBrawl.Modes.ActionWorld.Wild;

/// <summary>Wild creatures while somebody is looked at from close by: those beside him are out of the picture, and the others wait where they are, so that none walks into it.</summary>
public static class Bystanders
{
    static readonly List<SceneObject> s_Aside = [];
    static readonly List<WildBuddy> s_Waiting = [];

    /// <param name="wanted">Stays, as the picture is about it.</param>
    public static void Clear(Vector3 middle, float radius, BuddyManager? wanted = null)
    {
        Return();
        foreach (var other in ActionWorldObject.AllObject)
        {
            if (other is not BuddyManager { Wild: true, Object.Active: true } || ReferenceEquals(other, wanted)) continue;
            if (Vector3.Distance(other.Object.Position, middle) < radius) s_Aside.Add(other.Object);
            else if (other.Get<WildBuddy>() is { } wild) s_Waiting.Add(wild);
        }
        foreach (var other in s_Aside) other.SetActive(false);
        foreach (var wild in s_Waiting) wild.Wait();
    }

    public static void Return()
    {
        foreach (var other in s_Aside) other.Live()?.SetActive(true);
        foreach (var wild in s_Waiting) wild.Live()?.GoOn();
        s_Aside.Clear();
        s_Waiting.Clear();
    }
}
