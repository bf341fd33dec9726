using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Data.Skins;

namespace PawBrawl.Match.Seats;

/// <summary>All that a player or a bot brings into a match.</summary>
public sealed record MatchLoadout
{
    /// <summary>Belongs to everybody.</summary>
    public const string c_UsualNameCard = "DefaultNameCard";

    /// <summary>What everybody can say who has no wheel of his own.</summary>
    public static IReadOnlyList<string> UsualTalk { get; } =
        ["MessageHello", "MessageCrystals", "EmoticonLaugh", "EmoticonSmile", "MessageWellPlayed", "EmoticonCry", "EmoticonAngry", "MessageHelp"];

    /// <summary>For bots and players who bring none of their own.</summary>
    public static string UsualUltimate => SettingsRSD.Instance is { DefaultUltimate: var usual } ? usual.ToString() : nameof(EUltimate.Aegis);

    public string PlayerName { get; init; } = "";

    /// <summary>Three, in their order. A skin that is missing is the buddy's own.</summary>
    public IReadOnlyList<BuddySlot> Buddies { get; init; } = [new(nameof(EBuddy.Ridev)), new(nameof(EBuddy.Vuzizo)), new(nameof(EBuddy.Reduruza))];
    public string Ultimate { get; init; } = UsualUltimate;
    public string Weapon { get; init; } = nameof(EVoduzWeapon.TennisBall);
    public AvatarSkinConfigData Skin { get => field ??= AvatarSkinConfigData.GenerateDefaultSkin(); init; }

    /// <summary>What he may say in the match.</summary>
    public IReadOnlyList<string> CommsWheelItems { get; init; } = UsualTalk;
    public string NameCard { get; init; } = c_UsualNameCard;
    public int BattleCount { get; init; }
    public float Rating { get; init; }
    public int Level { get; init; }
}
