using System.Text.Json;
using System.Text.Json.Nodes;
using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Content;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Hosted;

/// <summary>What a player looks like and fights with, as their game last saved it; until then the starter pack.</summary>
sealed record Loadout(JsonNode? AvatarSkin, IReadOnlyList<string> Buddies, string Weapon, string Ultimate)
{
    public static Loadout Read(Database data, string player, StarterPack starter)
    {
        var fashion = Parse(PlayerData.Get(data, player, DataKeys.c_FashionLoadout));
        var equipment = fashion?["Equipment"] as JsonObject;
        var slots = Parse(PlayerData.Get(data, player, DataKeys.c_BuddiesTeam))?["BuddiesSlot"] as JsonArray;
        var buddies = slots?.Select(slot => Text(slot as JsonObject, "IDBuddy")).OfType<string>().ToList();
        return new Loadout(fashion?["AvatarSkin"] as JsonObject, buddies ?? [.. starter.Buddies.Take(3)],
            Text(equipment, "IDWeapon") ?? starter.Weapons[0], Text(equipment, "IDUltimate") ?? starter.Ultimates[0]);
    }

    /// <summary>The game writes these texts: whatever they hold, a profile can still be shown.</summary>
    static JsonObject? Parse(string? text)
    {
        try
        {
            return text == null ? null : JsonNode.Parse(text) as JsonObject;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    static string? Text(JsonObject? record, string name) => record?[name] is JsonValue value && value.TryGetValue(out string? text) ? text : null;
}
