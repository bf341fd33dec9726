namespace PawBrawl.Data.Loadouts;

/// <summary>What a player can say in a match: eight places, each with an item or nothing. Everybody has the first wheel until choices are stored.</summary>
public sealed class CommsWheelData
{
    public const int c_SlotCount = 8;

    /// <summary>Clockwise from the top; empty for nothing.</summary>
    public IReadOnlyList<string> Slots { get; init; } =
        ["MessageHello", "MessageCrystals", "EmoticonLaugh", "EmoticonSmile", "MessageWellPlayed", "EmoticonCry", "EmoticonAngry", "MessageHelp"];
}
