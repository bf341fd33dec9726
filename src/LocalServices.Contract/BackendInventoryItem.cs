using System.Text.Json.Nodes;

namespace PawBrawl.Backend.Hosted;

/// <summary>A stack that the player owns, as the hosted inventory tells it.</summary>
public sealed record BackendInventoryItem
{
    public const string c_DefaultStack = "default";

    /// <summary>The item's catalog id.</summary>
    public required string Id { get; init; }
    public string? StackId { get; init; }
    public int? Amount { get; set; }
    public JsonObject? DisplayProperties { get; init; }
    public string? Type { get; init; }
}
