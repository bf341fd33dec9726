/*
 * Shows a chapter's number and gifts for a set time, then hides itself and calls back.
 * PlayLevelUpOverlay starts a clock that OnUpdate advances, and StopLevelUpOverlay ends the show,
 * whether the clock or a caller asks for it. AddRewards copies one item for each gift into the
 * container and uncovers them one after another. Each item finds its picture, number and frames
 * among its children by name.
 */
using System.Globalization;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Motion;

namespace PawBrawl.Modes.Overworld.Adventure;

/// <summary>A new chapter: its number and its gifts. It goes by itself.</summary>
public sealed class VivuvevIvovaruvaLevelUpOverlay : TQBehaviour
{
    const float c_GiftsApart = 0.1f;

    [Setting] float m_PlayDuration = 2.5f;
    [Setting] SceneObject? m_RewardItemPrefab;

    bool m_BeginAnimation;
    float m_CurrentDuration;
    SceneObject m_BlackOverlay = null!, m_LevelUpRewardsContainer = null!, m_RewardContainer = null!;
    Text m_LevelText = null!;
    Action? m_OnEnd;

    public void PlayLevelUpOverlay(int level)
    {
        if (m_LevelText != null) m_LevelText.Value = Localization.GetLocalizedText("Adventure_Chapter", level);
        (m_BeginAnimation, m_CurrentDuration) = (true, 0);
        Show(true);
        AnimActivator.PlayAnimations(m_LevelUpRewardsContainer.Live(), "", lookInChildren: false);
        new SoundEvent(EFmodEvent.PawBrawl_MetaGames_BuddyAdventure_LevelUp).Play();
    }

    public void StopLevelUpOverlay()
    {
        // The flag falls before the callback runs, so OnUpdate does not end the same show twice,
        // and a callback may start the next show without it being undone here.
        m_BeginAnimation = false;
        Show(false);
        m_OnEnd?.Invoke();
    }

    /// <summary>
    /// Holds one callback: a new one replaces the last, and null removes it. It is kept after the
    /// call, so later shows call it too.
    /// </summary>
    public void OnEnd(Action? callback) => m_OnEnd = callback;

    public void AddRewards(IEnumerable<Tarvo.Data.PawBrawl.InventoryItemData> rewards)
    {
        if (m_RewardItemPrefab == null || m_RewardContainer == null) return;
        foreach (var (i, reward) in rewards.Index())
        {
            var item = m_RewardItemPrefab.Copy(m_RewardContainer).Get<VivuvevIvovaruvaLevelRewardItem>()!;
            item.SetRewardQty(reward.Amount ?? 0);
            // A gift the catalogue does not know keeps the picture and frames of the prefab, but
            // still shows its amount.
            if (CatalogItemManager.Current?.GetItemByFriendlyID(reward.FriendlyId) is { } entry) item.SetRewardImg(entry.Sprite, entry.Rarity);
            item.Object.SetActive(false);
            // The wait grows with the index: 0.2 for the first gift, 0.3 for the second, 0.4 for
            // the third.
            CoroutineManager.Delay((i + 2) * c_GiftsApart, () =>
            {
                item.Object.SetActive(true);
                AnimActivator.PlayAnimations(item.Object, "");
            }, item);
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindGameObject(out m_BlackOverlay, "BlackOverlay");
        FindGameObject(out m_LevelUpRewardsContainer, "LevelUpRewardsContainer");
        FindGameObject(out m_RewardContainer, "RewardsContainer");
        FindComponent(out m_LevelText, "LevelText");
        Show(false);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!m_BeginAnimation) return;
        // The clock is compared before it is advanced, so the show ends on the first update that
        // finds more than m_PlayDuration on it.
        if (m_PlayDuration >= m_CurrentDuration) m_CurrentDuration += World.Clock.Delta;
        else StopLevelUpOverlay();
    }

    void Show(bool show)
    {
        m_BlackOverlay.Live()?.SetActive(show);
        m_LevelUpRewardsContainer.Live()?.SetActive(show);
    }
}

/// <summary>One of its gifts, in the frame of its rarity.</summary>
public sealed class VivuvevIvovaruvaLevelRewardItem : TQBehaviour
{
    [Setting] string m_RewardItemImg = "Icon", m_RewardQtyText = "Quantity", m_RarityContainer = "Rarity";

    public void SetRewardImg(Sprite? sprite, EItemRarity rarity)
    {
        if (Object.Find(m_RewardItemImg)?.Get<Image>() is { } image) image.Sprite = sprite;
        SetRarity(rarity);
    }

    public void SetRarity(EItemRarity rarity)
    {
        // Frames are told apart by object name, which must match the enum's name to the letter.
        // The others are switched off.
        foreach (var frame in Object.Find(m_RarityContainer)?.Children ?? []) frame.SetActive(frame.Name == rarity.ToString());
    }

    public void SetRewardQty(int quantity)
    {
        if (Object.Find(m_RewardQtyText)?.Get<Text>() is { } text) text.Value = quantity.ToString(CultureInfo.InvariantCulture);
    }
}
