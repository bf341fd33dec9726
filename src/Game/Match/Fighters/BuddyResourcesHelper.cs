using System.Numerics;
using PawBrawl.App.Panels;
using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Graphics.Effects;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Stage;

namespace PawBrawl.Match.Fighters;

/// <summary>Pictures of buddies, their bodies outside of matches, and what a player sees while he places something; each call for the latter two makes a new one.</summary>
public static class BuddyResourcesHelper
{
    /// <summary>A skin without a picture of its own shows its species.</summary>
    public static Sprite? GetBuddyZoomed(string buddy, string? skin = null) => PictureOf(buddy, skin, "Zoom") ?? MainLobbyHelper.GetInventoryItemSprite(buddy);
    public static Sprite? GetBuddyNameCard(string buddy, string? skin = null) => PictureOf(buddy, skin, "NameCard") ?? GetBuddyZoomed(buddy, skin);

    /// <summary>One that no network knows, for the lands and the card battle.</summary>
    public static BuddyManager? GenerateBuddyStarHollow(EBuddy species, Vector3 position = default, Quaternion? rotation = null) =>
        AssetLoader.LoadAsset<SceneObject>(EBundle.Buddies, $"{species}/{species}").Live()?.Copy(position, rotation ?? Quaternion.Identity, keepName: true).Get<BuddyManager>();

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

    static Sprite? PictureOf(string buddy, string? skin, string kind) =>
        skin is { Length: > 0 } && skin != buddy ? AssetLoader.LoadAsset<Sprite>(EBundle.Buddies, $"{buddy}/UI/{skin}_Avatar_{kind}", logError: false) : null;

    static InvocationGhost? Ghost(string name) => PawBrawlRessourcesHelper.LoadInvocation(name).Live()?.Copy().Get<InvocationGhost>();
}
