/*
 * Builds a scrollable road of level rewards, fills it up to the player's level and lets him claim
 * what he has reached. Show hands over the profile and rewards; without them Enter queries the
 * profile and ShowOwn completes the screen when the answer arrives. FindComponents then stretches
 * the road, copies a template for each reward and scrolls to the stop of interest. A click on a
 * stop goes through OnClickToClaim to the purchase manager, and success leads to RefreshRewards,
 * which updates all stops.
 */
using System.Numerics;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Lobby;
using PawBrawl.Menus.Profile;
using PawBrawl.Menus.Shop;
using PawBrawl.Online.Session;
using PawBrawl.Services.Input;
using PawBrawl.UI.Layout;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Career;

/// <summary>The career track: a road with what each level brings. What is reached can be fetched here.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class LevelProgressMenuState : BaseMainLobbyMenuState
{
    /// <summary>So many stops fit beside each other, but none is nearer to the next than so many units.</summary>
    const float c_StopsOnScreen = 3.5f, c_Nearest = 300;

    /// <summary>
    /// One per reward, in the order of the rewards. The start of the track is not among them, as it
    /// has no LevelReward, which the searches here rely on.
    /// </summary>
    readonly List<LevelRewardRenderer> m_LevelRewardRenderers = [];
    Slider m_LevelSlider = null!;
    FullProfileData? m_FullProfile;
    List<LevelRewards> m_LevelRewardItemReferences = [];

    public LevelProgressMenuState() : base(EPBAppState.LevelProgressMenu) => (m_MenuTitleID, m_HasCollectables, m_HasMailButton) = ("LevelProgressMenu", true, true);

    /// <param name="rewards">The lowest level first.</param>
    public static void Show(FSM fsm, FullProfileData profile, List<LevelRewards> rewards)
    {
        if (Open<LevelProgressMenuState>(fsm, EPBAppState.LevelProgressMenu) is { } screen) (screen.m_FullProfile, screen.m_LevelRewardItemReferences) = (profile, rewards);
    }

    /// <summary>How far the track is filled, 0 to 1: up to the last stop that is reached, and a part of the way to the next.</summary>
    public static float GetFill(IReadOnlyList<int> unlockLevels, int? level, ProgressForNextLevelData? progress)
    {
        if (level is not { } reached) return 0;
        // The count doubles as the index of the next stop, which holds only for ascending levels.
        int stops = unlockLevels.Count(stop => stop <= reached);
        // Covers the end of the track and the empty one, and so also keeps the lines below from
        // indexing past the list or dividing by zero.
        if (stops == unlockLevels.Count) return stops > 0 ? 1 : 0;
        int last = stops > 0 ? unlockLevels[stops - 1] : 0;
        // Each stop owns an equal share of the track, however many levels lie before it. With
        // stops at 5, 10 and 20 and level 7, one stop is reached: 1/3, plus 2 of 5 levels within
        // the next third, 2/15, gives about 0.47 when no progress is known.
        float part = (float)(reached - last) / unlockLevels.Count / (unlockLevels[stops] - last);
        // Missing progress, or an objective that is not above zero, counts as 0.
        float ratio = progress is { Progress: { } done, Objective: > 0 and var objective } ? (float)done / objective : 0;
        return (float)stops / unlockLevels.Count + part + part * ratio;
    }

    public override void Enter()
    {
        base.Enter();
        // Without a profile the title and road have to wait for the answer.
        if (m_FullProfile == null) MainLobbyGraphQLRequestsManager.QueryGetPrivateProfile(ShowOwn, LeaveWithoutAnswer);
        else ShowName();
    }

    public override void Exit()
    {
        base.Exit();
        // Must be emptied, since FindComponents places each new stop by the count of this list.
        m_LevelRewardRenderers.Clear();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        // With no profile yet, ShowOwn builds the road later, using the prefab loaded here.
        if (m_FullProfile != null) FindComponents();
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains("ProfileDetailsBtn")) return false;
        OpenPlayerProfile();
        return true;
    }

    /// <summary>
    /// Leads to the lobby's main menu, whichever screen the player came from.
    /// </summary>
    protected override void GoToPreviousState() => GoTo(EPBAppState.MainMenuLobby);

    public void OpenPlayerProfile()
    {
        // Does nothing until the profile is there. The profile screen opens only after this one
        // has played its closing animation.
        if (m_FullProfile is { } me && Fsm is { } fsm) CloseWithAnim(() => PrivateProfileMenuState.Show(fsm, me));
    }

    /// <summary>Whoever came here on another way than from his banner.</summary>
    void ShowOwn(FullProfileData? profile)
    {
        // The answer may come after the screen has been left or its prefab is gone, and may be
        // empty.
        if (!Active || m_GuiPrefab == null || profile == null) return;
        (m_FullProfile, m_LevelRewardItemReferences) = (profile, BannerAvatarRenderer.GetLevelRewardList());
        FindComponents();
        ShowName();
    }

    void ShowName()
    {
        // The profile must be set already; both callers see to that.
        if (FindComponent(out Text title, "ProfileNameText")) title.Value = Localization.GetLocalizedText("LevelProgressMenu.Title", m_FullProfile!.PlayFabDisplayName);
    }

    void FindComponents()
    {
        if (!FindComponent(out m_LevelSlider, "LevelSlider") || !FindGameObject(out var template, "LevelHex", setActive: true)) return;
        var road = m_LevelSlider.Get<Area>()!;
        // A prefab 1400 wide gives 1400 / 3.5 = 400 between stops; one 1000 wide would give about
        // 286, so 300 is used.
        float step = Math.Max(c_Nearest, m_GuiPrefab!.Get<Area>()!.Width / c_StopsOnScreen);
        // What the road lacks to be one step long for each reward. Ten rewards at a step of 400
        // need 4000, so a road of 1200 gets 2800 more. The last stop then lies at its end, and the
        // equal shares of GetFill meet the stops.
        float more = step * m_LevelRewardItemReferences.Count - road.Width;
        if (m_GuiPrefab.Find("Track")?.Get<Area>() is { } track) track.GivenSize = new(track.Width + more, track.Height);
        road.OffsetMax += new Vector2(more, 0);
        foreach (var reward in m_LevelRewardItemReferences)
        {
            var copy = template.Copy(template.Parent);
            copy.Name = "LevelHex_" + reward.UnlockLevel;
            var place = copy.Get<Area>()!;
            // The template stays at the start, so the first copy, with the list still empty, lies
            // one step to its right. Adding the stop to the list before this line would shift the
            // whole row.
            place.AnchoredPosition = place.AnchoredPosition with { X = place.AnchoredPosition.X + step * (m_LevelRewardRenderers.Count + 1) };
            var stop = AddStateRenderer<LevelRewardRenderer>(copy);
            stop.InitializeContent(reward, m_FullProfile, OnClickToClaim, setAlreadyClaimed: false);
            m_LevelRewardRenderers.Add(stop);
            RegisterUICallback(copy, false);
        }
        // The template itself becomes the start of the track, with level 0 and no reward.
        AddStateRenderer<LevelRewardRenderer>(template).InitializeContent(null, m_FullProfile, null, setAlreadyClaimed: false);
        m_LevelSlider.SetSilently(GetFill([.. m_LevelRewardItemReferences.Select(static reward => reward.UnlockLevel)], m_FullProfile?.Level, m_FullProfile?.ProgressForNextLevel));
        ScrollToNext();
    }

    /// <summary>To the first thing that waits, else to the next one.</summary>
    void ScrollToNext()
    {
        // An unknown level counts as not reached, which leads to the first stop. With all reached
        // and claimed it is the last stop, and with no stops there is none.
        var next = m_LevelRewardRenderers.Find(static stop => stop.IsClaimable) ?? m_LevelRewardRenderers.Find(stop => !(m_FullProfile?.Level >= stop.LevelReward!.UnlockLevel)) ?? m_LevelRewardRenderers.LastOrDefault();
        // Checked again a frame later, as the screen may have been closed in between.
        if (next != null && FindComponent(out ScrollView road, "Road")) CoroutineManager.DelayOneFrame(() => { if (road != null && next.Root != null) road.SnapTo(next.Root.Get<Area>()!); });
    }

    void OnClickToClaim(LevelRewards reward)
    {
        // The first catalog item of this type serves as the shop for the claim. Without one the
        // click has no effect.
        if (CatalogItemManager.Current?.GetItemsByType(EItemContentType.LevelRewards).FirstOrDefault() is not { } shop) return;
        PurchaseManager.Instance.ClaimItem(reward, shop.Id.ToString(), () => RefreshRewards(reward), static error => TQLog.Warning("Failed to purchase item => " + error));
    }

    void RefreshRewards(LevelRewards claimed)
    {
        new SoundEvent(EFmodEvent.PawBrawl_MetaGames_Common_Unlock).Play();
        // Only the stop just claimed is forced to count as owned; the others ask the inventory
        // again. This has to come before the search below, so that the claimed stop no longer
        // counts as claimable.
        foreach (var stop in m_LevelRewardRenderers) stop.InitializeContent(stop.LevelReward, m_FullProfile, OnClickToClaim, setAlreadyClaimed: stop.LevelReward == claimed);
        // Keys and pads go on with the next one.
        if (UserInterface.Current is not { Focus.IsVisible: true }) return;
        // Searches from the claimed stop to the end, then from the start. With 5 and 20 still
        // waiting after 15 was claimed, it picks 20; with only 5 left, it picks 5.
        var next = m_LevelRewardRenderers.SkipWhile(stop => stop.LevelReward != claimed).Concat(m_LevelRewardRenderers).FirstOrDefault(static stop => stop.IsClaimable);
        GamepadNavigator.SetCurrentSelectedButton(next?.ClaimButton, forceReselect: false);
    }
}
