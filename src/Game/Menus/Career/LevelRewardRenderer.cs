/*
 * Draws one stop of the career track and passes on the click that claims its reward. OnSetRoot
 * finds the parts by name, after which InitializeContent can be called, and called again whenever
 * ownership changes. It derives from level and inventory whether the stop is locked, waiting or
 * claimed, and keeps the click handler only while it is waiting. That handler therefore also
 * serves as the flag behind IsClaimable.
 */
using PawBrawl.App.Items;
using PawBrawl.App.Panels;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Session;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Career;

/// <summary>A level on the career track, and what it brings.</summary>
public sealed class LevelRewardRenderer : StateRenderer
{
    Text m_LevelText = null!, m_ProgressText = null!, m_UnlockText = null!;
    Image m_UnobtainedLevelHexImage = null!, m_RewardImg = null!;
    SceneObject m_CheckImg = null!, m_ClickToClaimImg = null!, m_ClaimBtn = null!;
    Action<LevelRewards>? m_OnClick;

    /// <summary>
    /// Stays null at the start of the track, because InitializeContent returns before setting it.
    /// </summary>
    public LevelRewards? LevelReward { get; set; }

    /// <summary>Its level is reached, and nobody has fetched it yet.</summary>
    public bool IsClaimable => m_OnClick != null;

    public Button? ClaimButton => m_ClaimBtn.Live()?.Get<Button>();

    /// <param name="reward">None for the start of the track.</param>
    /// <param name="onClick">Called with the reward when the player wants it.</param>
    /// <param name="setAlreadyClaimed">It has just been fetched; the inventory may not know yet.</param>
    public void InitializeContent(LevelRewards? reward, FullProfileData? profile, Action<LevelRewards>? onClick, bool setAlreadyClaimed)
    {
        // The start shows only a 0. No handler is set, so there is nothing to claim.
        if (reward == null)
        {
            m_LevelText.Value = "0";
            m_UnobtainedLevelHexImage.Object.SetActive(false);
            m_ProgressText.Object.Parent!.SetActive(false);
            m_RewardImg.Object.Parent!.SetActive(false);
            return;
        }
        LevelReward = reward;
        // An inventory that is not there counts as not owning the reward.
        bool isOwned = setAlreadyClaimed || ClientPlayFabManager.InventoryItemManager?.HasItemByFriendlyID(reward.FriendlyID) == true;
        // Without a profile the comparison is false, so the stop appears locked. At level 7 a
        // reward for level 5 is reached, and waits unless it is owned; one for level 10 does not
        // wait.
        bool isReached = profile?.Level >= reward.UnlockLevel, isWaiting = isReached && !isOwned;
        m_LevelText.Value = reward.UnlockLevel.ToString();
        m_UnobtainedLevelHexImage.Object.SetActive(!isReached);
        // Only the stop exactly one level ahead shows progress, because the profile's numbers
        // concern the next level alone. At level 7 that is a stop for 8; if the next stop is for
        // 10, none shows any.
        ShowProgress(profile?.Level == reward.UnlockLevel - 1 ? profile?.ProgressForNextLevel : null);
        m_UnlockText.Value = Localization.GetLocalizedText("LevelProgressMenu.Unlock", reward.ItemName?.GetLocalizedText());
        m_RewardImg.Object.Parent!.SetActive(true);
        // The catalog's own record knows what kind of thing it is.
        ItemModels.Show(CatalogItemManager.Current?.GetItemByFriendlyID(reward.FriendlyID) ?? reward, m_RewardImg, isWhole: true);
        // An owned reward gets its check mark only once its level is reached.
        m_CheckImg.SetActive(isReached && isOwned);
        m_ClickToClaimImg.SetActive(isWaiting);
        m_ClaimBtn.SetActive(isWaiting);
        // Clears an earlier handler too, so that a repeated call after claiming ends the claimable
        // state.
        m_OnClick = isWaiting ? onClick : null;
    }

    public override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        // Buttons other than the claim button are reported as not handled.
        if (button.Object != m_ClaimBtn) return false;
        // The click counts as handled even when no handler is left to call.
        if (LevelReward != null) m_OnClick?.Invoke(LevelReward);
        return true;
    }

    protected override void OnSetRoot()
    {
        // The results of the searches are not checked, and InitializeContent uses the parts
        // without null tests, so a template has to contain all of these names.
        base.OnSetRoot();
        FindComponent(out m_LevelText, "LevelText");
        FindComponent(out m_UnobtainedLevelHexImage, "UnobtainedHexImg");
        FindComponent(out m_ProgressText, "ProgressText");
        FindComponent(out m_UnlockText, "UnlockText");
        FindComponent(out m_RewardImg, "RewardImg");
        FindGameObject(out m_CheckImg, "CheckImg");
        FindGameObject(out m_ClickToClaimImg, "ClickToClaimImg");
        FindGameObject(out m_ClaimBtn, "ClaimBtn");
    }

    void ShowProgress(ProgressForNextLevelData? progress)
    {
        // Both numbers are needed; otherwise the parent is hidden, along with the text.
        bool isKnown = progress is { Progress: not null, Objective: not null };
        m_ProgressText.Object.Parent!.SetActive(isKnown);
        if (isKnown) m_ProgressText.Value = DisplayHelper.DisplayProgress(progress!.Progress!.Value, progress.Objective!.Value);
    }
}
