/*
 * Shows one league player on a card: names, place, points, level, rank icon and portrait. Writing
 * Data redraws the card through UpdateProfileElements, while the portrait comes separately through
 * ApplyAvatarPhoto and is kept in AvatarSprite, so that a later redraw can show it again.
 */
using System.Globalization;
using PawBrawl.App.Panels;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Photos;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.League;

/// <summary>A player's standing in the league.</summary>
public class ProfileCardUI : BaseUI
{
    protected Image? m_AvatarImage, m_RankImage;
    protected Text? m_UsernameText, m_RankPositionText, m_RankScoreText, m_LevelText;

    /// <summary>Writing it shows it.</summary>
    [NotSetting]
    public ZenithLeagueLeaderboardData? Data
    {
        get;
        set
        {
            field = value;
            UpdateProfileElements();
        }
    }

    /// <summary>None until one was applied.</summary>
    [NotSetting] public Sprite? AvatarSprite { get; set; }

    /// <summary>He has no name of his own in the game yet, and no profile to look at.</summary>
    public bool IsProfileIncomplete => string.IsNullOrEmpty(Data?.PlayFabDisplayName);

    public virtual void UpdateProfileElements()
    {
        // Null data changes nothing, so the card keeps what it showed before.
        if (Data is not { } player) return;
        SetText(m_UsernameText, (IsProfileIncomplete ? player.UserName : player.PlayFabDisplayName) ?? "");
        if (m_RankImage != null && player.RankPoints is { } score && MainLobbyHelper.GetRankIcon(score, withPedestal: false) is { } icon) m_RankImage.Sprite = icon;
        // Written as it is, so the place must already count from 1, as
        // LeagueMenuState.ConvertPlayerData makes it. An unknown place leaves the text alone, and
        // unknown points do the same for score and icon.
        if (player.RankPosition is { } place) SetText(m_RankPositionText, place.ToString(CultureInfo.InvariantCulture));
        if (player.RankPoints is { } points) SetText(m_RankScoreText, DisplayHelper.DisplayWithThousandsSeparator(points, "n0"));
        SetText(m_LevelText, Localization.GetLocalizedText("Ui_LevelShort", player.Level));
        if (m_AvatarImage == null) return;
        // Hidden until a portrait was applied.
        m_AvatarImage.Object.SetActive(AvatarSprite != null);
        if (AvatarSprite != null) m_AvatarImage.Sprite = AvatarPortraits.Face(AvatarSprite);
    }

    public virtual void ApplyAvatarPhoto(Sprite? photo)
    {
        // A card without a portrait image does not keep the photo either, so AvatarSprite stays as
        // it was.
        if (m_AvatarImage == null) return;
        m_AvatarImage.Object.SetActive(true);
        // Null switches the image on but leaves both its sprite and AvatarSprite unchanged.
        // AvatarSprite holds the whole photo, and the image gets what AvatarPortraits.Face makes
        // of it.
        if (photo != null) (AvatarSprite, m_AvatarImage.Sprite) = (photo, AvatarPortraits.Face(photo));
    }

    protected override void FindComponents()
    {
        base.FindComponents();
        (m_AvatarImage, m_RankImage) = (Object.Find("AvatarImage")?.Get<Image>(), Object.Find("RankImage")?.Get<Image>());
        (m_UsernameText, m_RankPositionText) = (Object.Find("UsernameText")?.Get<Text>(), Object.Find("RankIndexText")?.Get<Text>());
        (m_RankScoreText, m_LevelText) = (Object.Find("RankScoreText")?.Get<Text>(), Object.Find("LevelText")?.Get<Text>());
    }
}
