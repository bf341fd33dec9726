/*
 * Writes a rank's icon, name and title into a prefab for the popups that show a rank, and gives
 * other panels the rank's name through NameOf.
 */
using PawBrawl.App.Panels;
using PawBrawl.Engine.Interface;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.League;

/// <summary>One rank of the league with its name, below a title.</summary>
public sealed class ZenithLeagueRankDisplay : StateRenderer
{
    /// <summary>
    /// The text key is built from the number of the rank, so the value 2 reads "Zenith_Rank_2".
    /// Renumbering the enum would change the names.
    /// </summary>
    public static string NameOf(EZenithLeagueRankType rank) => Localization.GetLocalizedText($"Zenith_Rank_{(int)rank}");

    public void Initialize(EZenithLeagueRankType rank, string? title)
    {
        if (MainLobbyHelper.GetRankIcon(rank, withPedestal: true) is { } icon && FindComponent<Image>(out var picture, "RankIconImage")) picture.Sprite = icon;
        if (FindComponent<Text>(out var name, "RankNameText")) name.Value = NameOf(rank);
        // Null leaves the title as it is, whereas an empty string clears it.
        if (title != null && FindComponent<Text>(out var text, "TitleText")) text.Value = title;
    }
}
