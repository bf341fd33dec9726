/*
 * Fills the public part of a profile from one PublicProfileData. Initialize writes the texts and
 * hands the rank and each favourite buddy to small renderers of their own, the buddies on copies
 * of a template. For the owner there is also a button to customise his card: it asks the services
 * for the profile anew, closes the screen and opens CustomisationMenuState with the answer.
 */
using System.Globalization;
using PawBrawl.App.Flow;
using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.League;
using PawBrawl.Menus.Wardrobe;
using PawBrawl.Online.Session;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Profile;

/// <summary>What everybody may know of a player: names, level, rank, and the buddies that he fights with most.</summary>
public sealed class PlayerPublicProfileRenderer : StateRenderer
{
    /// <summary>
    /// Kept for its id alone, which OpenCustomisationUI needs for the new request.
    /// </summary>
    PublicProfileData? m_PublicProfileData;

    public void Initialize(PublicProfileData profile)
    {
        m_PublicProfileData = profile;
        Write("DisplayNameText", profile.PlayFabDisplayName ?? "");
        // A player without a user name has the field switched off by setActive, so the text
        // written into it is not seen.
        if (FindComponent<Text>(out var username, "UsernameText", setActive: !string.IsNullOrEmpty(profile.TarvoUserName))) username.Value = Localization.GetLocalizedText("PublicProfileUsername", profile.TarvoUserName);
        Write("LevelText", profile.Level?.ToString(CultureInfo.InvariantCulture) ?? "");
        Write("LastLoginText", ProfileTexts.LastSeen(profile));
        if (FindGameObject(out var rank, "RankContent")) AddStateRenderer<PlayerProfileRankRenderer>(rank).Initialize(profile.ZenithLeagueCurrentRank);
        // Without a template the method ends here, and the two objects below stay as the prefab
        // has them.
        if (!FindGameObject(out var template, "FavoriteBuddyTemplate")) return;
        foreach (var buddy in profile.FavoriteBuddies ?? []) AddStateRenderer<PlayerProfileBuddyRenderer>(template.Copy(template.Parent)).Initialize(buddy);
        // Hidden only after the copies are made, because nothing here switches a copy on.
        template.SetActive(false);
        // A missing list of buddies counts as an empty one.
        Root!.Find("NoFavorites")?.SetActive(profile.FavoriteBuddies is not { Count: > 0 });
        // Nobody changes the name card of another player.
        Root.Find("CustomisationBtn")?.SetActive(profile.PlayFabId == ClientPlayFabManager.PlayFabId);
    }

    public override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains("CustomisationBtn")) return false;
        OpenCustomisationUI();
        return true;
    }

    /// <summary>With the player as the services know him now.</summary>
    void OpenCustomisationUI()
    {
        // State machine and screen are taken now, so the callbacks do not depend on what
        // m_ParentState holds when the answer comes.
        if (m_ParentState is not { Fsm: { } fsm } screen || m_PublicProfileData?.PlayFabId is not { } id) return;
        MainLobbyGraphQLRequestsManager.QueryGetPublicProfile(id, profile =>
        {
            // If the player has left the screen meanwhile, the answer is dropped rather than
            // opening a menu he no longer expects.
            if (screen.Active) screen.CloseWithAnim(() => CustomisationMenuState.Show(fsm, profile));
        }, hasLoadingScreen: true, () => { if (screen.Active) LobbyNotice.ShowNoAnswer(); });
    }

    void Write(string name, string text)
    {
        if (FindComponent<Text>(out var label, name)) label.Value = text;
    }
}

/// <summary>His rank in the league.</summary>
public sealed class PlayerProfileRankRenderer : StateRenderer
{
    public void Initialize(ZenithLeagueRankDetailsData? details)
    {
        // No details means Unranked, which still gets its name written.
        var rank = details?.RankType ?? EZenithLeagueRankType.Unranked;
        if (FindComponent<Text>(out var name, "RankText")) name.Value = ZenithLeagueRankDisplay.NameOf(rank);
        if (FindComponent<Image>(out var picture, "RankImage") && MainLobbyHelper.GetRankIcon(rank, withPedestal: true) is { } icon) picture.Sprite = icon;
    }
}

/// <summary>A buddy with the part of his matches that it was in.</summary>
public sealed class PlayerProfileBuddyRenderer : StateRenderer
{
    public void Initialize(FavoriteBuddiesData buddy)
    {
        // If id, image or sprite is missing, the prefab's picture stays.
        if (buddy.FriendlyId is { } id && FindComponent<Image>(out var picture, "BuddyImage") && MainLobbyHelper.GetInventoryItemSprite(FriendlyID.Get(id)) is { } sprite) picture.Sprite = sprite;
        // A rate of 0.3333 becomes 333.3, is rounded to 333 and shown as 33.3 percent; 0.5 gives
        // 50. A missing rate is 0.
        if (FindComponent<Text>(out var share, "PercentageText")) share.Value = Percentage(buddy.UsageRate ?? 0);
    }

    /// <summary>With one decimal where it has one.</summary>
    public static string Percentage(float rate) => DisplayHelper.DisplayPercent(MathF.Round(rate * 100 * 10) / 10);
}
