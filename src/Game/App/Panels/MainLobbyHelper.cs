/*
 * Turns ids, enum values and league scores into sprites and colour presets by building an asset
 * path and loading it from the UI bundle. Sprites go through LoadSprite, presets through
 * LoadRarity. Paths end in the value's own name, so renaming an enum member changes which asset is
 * looked up.
 */
using PawBrawl.App.League;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Items;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Looks;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.App.Panels;

/// <summary>Pictures that menus show of what a player has. Each answers none, with a line in the log, for what has no picture.</summary>
public static class MainLobbyHelper
{
    /// <summary>
    /// "Icons/part-" ends in a prefix of the file name, not in a folder: the body part's name
    /// follows it directly.
    /// </summary>
    const string c_Icons = "Icons/", c_BuddyClassIconPath = "PawBrawl/Lobby/ClassIcon/", c_RankIcons = "PawBrawl/RankIcon/",
        c_SkinBodyPartPath = c_Icons + "part-", c_CommunicationTypePath = "PawBrawl/CommunicationType/";

    public static Sprite? LoadSprite(string path) => AssetLoader.LoadAsset<Sprite>(EBundle.UI, path);

    /// <summary>Of a weapon, an ultimate, a buddy, or a sign for the communications wheel.</summary>
    public static Sprite? GetInventoryItemSprite(FriendlyID? id) => id?.ToString() is { Length: > 0 } name ? LoadSprite(c_Icons + name) : null;
    public static Sprite? GetWeaponImage(FriendlyID? id) => GetInventoryItemSprite(id);
    public static Sprite? GetUltimateImage(FriendlyID? id) => GetInventoryItemSprite(id);
    /// <summary>
    /// None and Count are bounds, not classes; they and values outside them give null without a
    /// load.
    /// </summary>
    public static Sprite? GetBuddyClassIcon(EBuddyClass buddyClass) => buddyClass is > EBuddyClass.None and < EBuddyClass.Count ? LoadSprite(c_BuddyClassIconPath + buddyClass) : null;

    public static Sprite? GetSkinBodyPartIcon(EAvatarSkinBodyPart part) => part is > EAvatarSkinBodyPart.None and < EAvatarSkinBodyPart.Count ? LoadSprite(c_SkinBodyPartPath + part) : null;
    public static Sprite? GetCommunicationIcon(EInGameCommunicationType type) => type == EInGameCommunicationType.None ? null : GetCommunicationIcon(type.ToString());
    public static Sprite? GetCommunicationIcon(string type) => LoadSprite(c_CommunicationTypePath + type);

    /// <summary>
    /// COUNT and above give null without a load. With a pedestal, Unranked would be sought at
    /// "PawBrawl/RankIcon/WithPedestal/RankIcon_Unranked".
    /// </summary>
    public static Sprite? GetRankIcon(EZenithLeagueRankType rank, bool withPedestal) => rank >= EZenithLeagueRankType.COUNT ? null : LoadSprite($"{c_RankIcons}{(withPedestal ? "WithPedestal" : "Basic")}/RankIcon_{rank}");
    /// <summary>
    /// A score outside all bands asks for the icon of Unranked.
    /// </summary>
    public static Sprite? GetRankIcon(int score, bool withPedestal) => GetRankIcon(GetLeagueRankFromScore(score), withPedestal);

    /// <summary>Of the cards of items so rare, from top to bottom.</summary>
    public static ColorPreset? GetRarityColor(EItemRarity rarity) => LoadRarity("ColorCard", rarity);
    public static ColorPreset? GetRarityColorOutline(EItemRarity rarity) => LoadRarity("ColorCardOutline", rarity);

    /// <summary>By the bands of the present season.</summary>
    public static EZenithLeagueRankType GetLeagueRankFromScore(int score)
    {
        // Both ends of a band belong to it: with 0 to 99, a score of 99 fits and 100 does not.
        // Where bands overlap, the first in the order of Ranks wins.
        foreach (var (rank, band) in ZenithLeagueDataManager.Instance.Ranks)
            if (band.RankPointsFrom <= score && score <= band.RankPointsTo) return rank;
        TQLog.Error("League rank from score not found: " + score);
        return EZenithLeagueRankType.Unranked;
    }

    /// <summary>
    /// The kind is a folder, with a preset in it named after the rarity.
    /// </summary>
    static ColorPreset? LoadRarity(string kind, EItemRarity rarity) => AssetLoader.LoadAsset<ColorPreset>(EBundle.UI, $"PawBrawl/Lobby/Rarity/{kind}/{rarity}");
}
