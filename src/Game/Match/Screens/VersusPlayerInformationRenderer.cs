using System.Globalization;
using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Online.Session;
using PawBrawl.UI.Looks;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Match.Screens;

/// <summary>A player's name card: who he is, for whom he fights and what he brings.</summary>
public sealed class VersusPlayerInformationRenderer : StateRenderer
{
    const int c_Buddies = 3;

    NetworkPlayerStatus? m_Player;

    public override void Shutdown()
    {
        Forget();
        base.Shutdown();
    }

    /// <param name="localTeam">Of the player who looks at it.</param>
    public void InitializeContent(NetworkPlayerStatus? player, EPawBrawlTeam localTeam)
    {
        if (player == null || Root == null) return;
        if (FindComponent<Text>(out var name, "PlayerName")) name.Value = player.PlayerName;
        ShowAvatar(player.AvatarThumbnail);
        Forget();
        m_Player = player;
        player.OnAvatarThumbnailChangedEvt += ShowAvatar;
        ShowLevel(player);
        if (FindNameCard(player.CurrentNameCardID) is { } card) SetNameCard(card);
        Root.Find("BlueTeamBanner")?.SetActive(player.Team == localTeam);
        Root.Find("RedTeamBanner")?.SetActive(player.Team != localTeam);
        UpdateBuddySlot(0, player.Buddy1);
        UpdateBuddySlot(1, player.Buddy2);
        UpdateBuddySlot(2, player.Buddy3);
        ShowActions(player.Weapon, player.Ultimate);
    }

    /// <summary>Outside of a match: no team, and only what he has chosen.</summary>
    public void InitializeContent(PublicProfileData player, Sprite? portrait)
    {
        if (Root == null) return;
        if (FindComponent<Text>(out var name, "PlayerName")) name.Value = player.PlayFabDisplayName ?? "";
        ShowAvatar(portrait);
        SetLevel(player.Level);
        if (player is { Level: null, PlayFabId: { } id }) MainLobbyGraphQLRequestsManager.QueryGetPublicProfile(id, found => SetLevel(found.Level));
        Root.Find("BlueTeamBanner")?.SetActive(false);
        Root.Find("RedTeamBanner")?.SetActive(false);
        for (int i = 0; i < Math.Min(player.SelectedBuddies?.Count ?? 0, c_Buddies); i++) UpdateBuddySlot(i, player.SelectedBuddies![i]);
        ShowActions(player.SelectedWeapon, player.SelectedUltimate);
    }

    /// <param name="card">Its friendly id.</param>
    public void SetNameCard(FriendlyID card)
    {
        if (FindComponent<Image>(out var image, "Center")) CardView.Show(card, image);
    }

    /// <param name="index">From 0.</param>
    public void UpdateBuddySlot(int index, FriendlyID buddy)
    {
        if (!FindGameObject(out var slot, $"Buddy{index + 1}Slot")) return;
        if (FindComponent<Image>(out var tint, "ColorTint", root: slot)) tint.Color = BuddyClassHelper.GetColorClear(buddy);
        if (FindComponent<Image>(out var picture, "BuddyImage", root: slot)) picture.Sprite = BuddyResourcesHelper.GetBuddyNameCard(buddy.ToString());
    }

    void Forget()
    {
        if (m_Player is { } player) player.OnAvatarThumbnailChangedEvt -= ShowAvatar;
        m_Player = null;
    }

    /// <summary>A server knows no levels of players: then the services are asked, once for each player and match.</summary>
    void ShowLevel(NetworkPlayerStatus player)
    {
        var known = PawBrawlGameManager.UserLevelCacheDic;
        string id = player.PlayFabID;
        int? level = player.Level > 0 ? player.Level : known.TryGetValue(id, out int cached) ? cached : null;
        SetLevel(level);
        if (level != null || player.IsBot || id.Length == 0) return;
        MainLobbyGraphQLRequestsManager.QueryGetPublicProfile(id, profile =>
        {
            if (profile.Level is { } found) known[id] = found;
            SetLevel(profile.Level);
        });
    }

    /// <summary>No level is better than a wrong one.</summary>
    void SetLevel(int? level)
    {
        if (Root == null) return;
        if (level != null && FindComponent<Text>(out var text, "RankText")) text.Value = level.Value.ToString(CultureInfo.InvariantCulture);
        Root.Find("Level")?.SetActive(level > 0);
    }

    /// <summary>Bots name theirs by its friendly id.</summary>
    static FriendlyID? FindNameCard(string id) => id.Length == 0 ? null : (CatalogItemManager.Current?.GetItemByID(id) ?? CatalogItemManager.Current?.GetItemByFriendlyID(id))?.FriendlyID;

    void ShowActions(string? weapon, string? ultimate)
    {
        Show("WeaponSlotIcon", MainLobbyHelper.GetWeaponImage(weapon));
        Show("UltimateSlotIcon", MainLobbyHelper.GetUltimateImage(ultimate));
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
