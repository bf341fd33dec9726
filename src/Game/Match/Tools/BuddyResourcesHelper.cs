using PawBrawl.Engine.Graphics.Effects;
using PawBrawl.Match.Fighters.Buddies.Invoking;

namespace PawBrawl.Match.Tools;

/// <summary>What a player sees while he places something. Each call makes a new one.</summary>
public static class BuddyResourcesHelper
{
    /// <param name="invocation">Name of an ultimate; a buddy's ghost without one.</param>
    public static InvocationGhost? GenerateInvocationGhost(string? invocation = null) => Ghost((string.IsNullOrEmpty(invocation) ? "Buddy" : invocation) + "InvocationGhost");
    public static InvocationGhost? GenerateInvocationDirectionnalGhost() => Ghost("DirectionalInvocationGhost");

    /// <summary>How far one can reach.</summary>
    public static SceneObject? GenerateLimitDecal(float radius)
    {
        var decal = PawBrawlRessourcesHelper.LoadInvocation("InvocationBuddyLimitAOEDecal").Live()?.Copy();
        if (decal.Live()?.Find("Decal")?.Get<DecalProjector>() is { } projector) projector.Size = projector.Size with { X = 2 * radius, Z = 2 * radius };
        return decal;
    }

    static InvocationGhost? Ghost(string name) => PawBrawlRessourcesHelper.LoadInvocation(name).Live()?.Copy().Get<InvocationGhost>();
}
