using System.Collections;
using PawBrawl.App.Flow;
using PawBrawl.App.League;
using PawBrawl.App.Panels;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Photos;
using PawBrawl.Menus.Career;
using PawBrawl.Online.Modules;
using PawBrawl.Online.Session;
using PawBrawl.UI.Looks;
using PawBrawl.UI.Motion;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Lobby;

/// <summary>Who the player is: name, portrait, level, league rank, and the name card he has chosen behind them.</summary>
public sealed class BannerAvatarRenderer : StateRenderer
{
    const float c_FillTime = 0.5f;
    const string c_LevelProgression = "LevelProgression", c_LevelProgressionBar = "LevelProgressionBar";

    Text m_PlayerNameText = null!, m_ProgressionText = null!, m_LevelText = null!;
    Image m_AvatarImage = null!, m_RankImage = null!, m_LevelSlider = null!;
    Image? m_NewClaimIcon, m_NameCardBackground;
    SceneObject? m_LevelProgressionContainer;
    Routine? m_BarAnimation;
    List<LevelRewards> m_LevelRewardItemReferences = [];
    FullProfileData? m_FullProfile;

    /// <summary>Their screen exists.</summary>
    static bool HasLevelRewards => PBMainLobbyPlayAppState.Instance?.StateMachine?.IsStateRegistered(EPBAppState.LevelProgressMenu) == true;

    public delegate void RankButtonClicked();

    /// <summary>The player wants to see the league.</summary>
    public event RankButtonClicked? OnRankButtonClicked;

    public void SetFullProfileData(FullProfileData profile)
    {
        m_FullProfile = profile;
        if (profile.PlayFabId is { Length: > 0 } id) new GetUserData(id).Send(ShowNameCard, static _ => { });
        SetNewClaimIcon(profile, m_LevelRewardItemReferences);
    }

    public void SetLevel(int level, ProgressForNextLevelData? progress)
    {
        if (m_LevelText != null) m_LevelText.Value = Localization.GetLocalizedText("Ui_LevelShort", level);
        ShowLevel(true);
        if (progress is { Progress: { } value, Objective: { } maximum }) SetLevelSliderValue(value, maximum);
        CoroutineManager.StopCoroutine(m_BarAnimation);
    }

    public void SetLevelSliderValue(int value, int maximum)
    {
        if (maximum > 0 && m_LevelSlider != null) m_LevelSlider.FillAmount = (float)value / maximum;
        if (m_ProgressionText != null) m_ProgressionText.Value = DisplayHelper.DisplayProgress(value, maximum);
    }

    /// <param name="start">0 to 1, like the end.</param>
    public void FillSlider(float start, float end, Action? onEnd) => m_BarAnimation = CoroutineManager.StartCoroutine(Fill(start, end, onEnd));

    public void PlayShowingBarAnimations()
    {
        AnimActivator.PlayAnimations(Root, c_LevelProgression, onEndAnimation: () => AnimActivator.PlayAnimations(Root.Live(), c_LevelProgressionBar));
        m_LevelProgressionContainer.Live()?.SetActive(true);
    }

    /// <summary>Nothing changes between seasons.</summary>
    public void SetPlayerRankData()
    {
        if (!ZenithLeagueDataManager.IsInstanciated || ZenithLeagueDataManager.Instance is not { SeasonData: not null } league) return;
        if (league.PlayerRankData?.RankPoints is { } points) SetRankImage(MainLobbyHelper.GetRankIcon(points, withPedestal: true));
        else TQLog.Error($"{nameof(league.PlayerRankData)} is null!");
    }

    public void SetAvatarImage(Sprite? portrait)
    {
        if (m_AvatarImage != null) m_AvatarImage.Sprite = AvatarPortraits.Face(portrait);
    }

    public void SetRankImage(Sprite? rank)
    {
        if (m_RankImage == null || rank == null) return;
        m_RankImage.Sprite = rank;
        m_RankImage.Object.SetActive(true);
    }

    /// <summary>Lit when the player has reached a level whose reward he has not fetched.</summary>
    public void SetNewClaimIcon(FullProfileData profile, IEnumerable<LevelRewards> rewards) => m_NewClaimIcon.Live()?.Object.SetActive(HasLevelRewards &&
        rewards.TakeWhile(reward => reward.UnlockLevel <= profile.Level).Any(static reward => ClientPlayFabManager.InventoryItemManager?.HasItemByFriendlyID(reward.FriendlyID) != true));

    public void OpenLevelRewards()
    {
        if (m_FullProfile != null && HasLevelRewards && m_ParentState is { Fsm: { } fsm } screen) screen.CloseWithAnim(() => LevelProgressMenuState.Show(fsm, m_FullProfile, m_LevelRewardItemReferences));
    }

    public void OpenLeagueScreen() => OnRankButtonClicked?.Invoke();

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        FindComponent(out m_PlayerNameText, "PlayerNameText");
        FindComponent(out m_ProgressionText, "ProgressionText");
        FindComponent(out m_LevelText, "ProgressionLevelText");
        FindComponent(out m_AvatarImage, "AvatarImage");
        FindComponent(out m_RankImage, "RankImage");
        FindComponent(out m_LevelSlider, "MaskBar");
        m_LevelProgressionContainer = Root!.Find(c_LevelProgression);
        if (Root.Find("NewClaimIcon") is { } claim) (m_NewClaimIcon, m_NameCardBackground) = (claim.Get<Image>(), Root.Find("NameCardBackground")?.Get<Image>());
        // Hidden until the services have told the level.
        ShowLevel(false);
        m_NewClaimIcon.Live()?.Object.SetActive(false);
        if (m_LevelSlider != null) m_LevelSlider.FillAmount = 0;
        m_RankImage.Live()?.Object.SetActive(false);
        SetPlayerRankData();
        if (m_PlayerNameText != null) m_PlayerNameText.Value = ClientPlayFabManager.PlayerProfile.DisplayName ?? "";
        m_LevelRewardItemReferences = GetLevelRewardList();
    }

    void ShowLevel(bool show)
    {
        m_LevelProgressionContainer.Live()?.SetActive(show);
        Root!.Find("Level")?.SetActive(show);
    }

    public override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("Background")) OpenLevelRewards();
        else if (button.Name == "RankImage") OpenLeagueScreen();
        else return false;
        return true;
    }

    /// <summary>The lowest level first.</summary>
    public static List<LevelRewards> GetLevelRewardList()
    {
        var rewards = new List<LevelRewards>();
        if (CatalogItemManager.Current is not { } catalog) return rewards;
        foreach (string id in catalog.GetItemsByType(EItemContentType.LevelRewards).FirstOrDefault()?.ItemReferences.Keys ?? [])
        {
            if (catalog.GetItemByID(id) is not { CatalogItem: { } entry } item) continue;
            if (entry.DisplayProperties?[nameof(LevelRewards.UnlockLevel)] != null) rewards.Add(new(entry));
            else TQLog.Warning($"catalogItemData: {item.ItemName} unlockLevel is null");
        }
        return [.. rewards.OrderBy(static reward => reward.UnlockLevel)];
    }

    void ShowNameCard(UserData answer)
    {
        var data = PlayFabDataDeserializer.TryDeserializeUserData<PlayFabUserData>(answer.Data.Select(static entry => KeyValuePair.Create(entry.Key, entry.Value.Value)));
        string? id = data?.FashionLoadout?.CurrentNameCardID;
        if (m_NameCardBackground != null && CatalogItemManager.Current?.GetItemsByType(EItemContentType.NameCard).Find(card => card.Id.ToString() == id)?.FriendlyID is { } chosen) CardView.Show(chosen, m_NameCardBackground);
    }

    IEnumerator Fill(float start, float end, Action? onEnd)
    {
        for (float time = 0; time < c_FillTime;)
        {
            time += World.Clock.Delta;
            if (m_LevelSlider != null) m_LevelSlider.FillAmount = float.Lerp(start, end, Math.Clamp(time / c_FillTime, 0, 1));
            yield return null;
        }
        onEnd?.Invoke();
    }
}
