using System.Globalization;
using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;

namespace PawBrawl.Match.Screens;

/// <summary>A player's name card: who he is, for whom he fights and what he brings.</summary>
public sealed class VersusPlayerInformationRenderer : StateRenderer
{
    /// <param name="localTeam">Of the player who looks at it.</param>
    public void InitializeContent(NetworkPlayerStatus? player, EPawBrawlTeam localTeam)
    {
        if (player == null || Root == null) return;
        if (FindComponent<Text>(out var name, "PlayerName")) name.Value = player.PlayerName;
        ShowAvatar(player.AvatarThumbnail);
        player.OnAvatarThumbnailChangedEvt += ShowAvatar;
        if (FindComponent<Text>(out var level, "RankText")) level.Value = player.Level.ToString(CultureInfo.InvariantCulture);
        // His program may not have been asked for it: no level is better than a wrong one.
        Root.Find("Level")?.SetActive(player.Level > 0);
        if (CatalogItemManager.Current?.GetItemByID(player.CurrentNameCardID) is { Sprite: { } card }) SetNameCard(card);
        Root.Find("BlueTeamBanner")?.SetActive(player.Team == localTeam);
        Root.Find("RedTeamBanner")?.SetActive(player.Team != localTeam);
        UpdateBuddySlot(0, player.Buddy1);
        UpdateBuddySlot(1, player.Buddy2);
        UpdateBuddySlot(2, player.Buddy3);
        Show("WeaponSlotIcon", MainLobbyHelper.GetWeaponImage(player.Weapon));
        Show("UltimateSlotIcon", MainLobbyHelper.GetUltimateImage(player.Ultimate));
    }

    public void SetNameCard(Sprite card) => Show("Center", card);

    /// <param name="index">From 0.</param>
    public void UpdateBuddySlot(int index, FriendlyID buddy)
    {
        if (!FindGameObject(out var slot, $"Buddy{index + 1}Slot")) return;
        if (FindComponent<Image>(out var tint, "ColorTint", root: slot)) tint.Color = BuddyClassHelper.GetColorClear(buddy);
        if (FindComponent<Image>(out var picture, "BuddyImage", root: slot)) picture.Sprite = MainLobbyHelper.GetInventoryItemSprite(buddy);
    }

    /// <summary>The portrait may be taken later than the card is shown.</summary>
    void ShowAvatar(Sprite? portrait)
    {
        if (Root == null || portrait == null || !FindGameObject(out var place, "AvatarImage")) return;
        place.GetOrAdd<Image>().Sprite = portrait;
    }

    void Show(string name, Sprite? picture)
    {
        if (picture != null && FindComponent<Image>(out var image, name)) image.Sprite = picture;
    }
}
