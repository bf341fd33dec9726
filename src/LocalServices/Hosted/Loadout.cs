using System.Text.Json.Nodes;
using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Content;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Hosted;

/// <summary>What a player looks like and fights with, as their game last saved it; until then the starter pack.</summary>
sealed record Loadout(JsonNode? AvatarSkin, IReadOnlyList<string> Buddies, string Weapon, string Ultimate)
{
    const int c_Buddies = 3, c_LongestId = 64;

    public static Loadout Read(Database data, string player, StarterPack starter)
    {
        var fashion = PlayerJson.Read(PlayerData.Get(data, player, DataKeys.c_FashionLoadout));
        var equipment = fashion?["Equipment"] as JsonObject;
        var slots = PlayerJson.Read(PlayerData.Get(data, player, DataKeys.c_BuddiesTeam))?["BuddiesSlot"] as JsonArray;
        var buddies = slots?.Take(c_Buddies).Select(slot => Text(slot as JsonObject, "IDBuddy")).OfType<string>().ToList();
        return new Loadout(fashion?["AvatarSkin"] as JsonObject, buddies ?? [.. starter.Buddies.Take(c_Buddies)],
            Text(equipment, "IDWeapon") ?? starter.Weapons[0], Text(equipment, "IDUltimate") ?? starter.Ultimates[0]);
    }

    /// <summary>The name of something: others look for pictures by it.</summary>
    static string? Text(JsonObject? record, string name) =>
        record?[name] is JsonValue value && value.TryGetValue(out string? text) && text.Length <= c_LongestId && text.All(char.IsAsciiLetterOrDigit) ? text : null;
}
