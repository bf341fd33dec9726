/*
 * Puts a level-up step before the rewards that the base class steps through. OnStart and later
 * presses lead to ShowNextReward: the first call bumps the banner in, the next fades it out, and
 * from then on the base takes over. In between UpdateLevel fills the slider by itself. Play holds
 * IsComing while an animation runs, so that a press meanwhile is kept for its end.
 */
using PawBrawl.Match.Photos;
using PawBrawl.Menus.Lobby;
using PawBrawl.Online.Loadouts;
using PawBrawl.UI.Motion;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Rewards;

/// <summary>First the player's banner fills up to his new level, then the rewards follow. A press in between goes on at once.</summary>
public sealed class LevelUpPopUpContent : InventoryRewardPopupContent
{
    /// <summary>
    /// PopUpHelper stores the level data under a constant of its own with the same text, so both
    /// must change together.
    /// </summary>
    const string c_LevelData = "LevelData";
    const float c_TimeBeforeFill = 0.5f;

    [Setting] BannerAvatarBehaviour? m_BannerBehaviour;

    BannerAvatarRenderer? m_BannerRdr;
    PlayerLevelUpData? m_LevelUpData;
    /// <summary>
    /// Neither is set before the bump. In progress lasts from its end until the press that starts
    /// the fade; showed without it lets the rewards through.
    /// </summary>
    bool m_LevelUpShowed, m_LevelUpIsInProgress;

    protected override void OnCreate()
    {
        base.OnCreate();
        m_LevelUpData = GetData<PlayerLevelUpData>(c_LevelData);
        if (m_BannerBehaviour == null) return;
        m_BannerRdr = m_BannerBehaviour.InitializeRdr();
        m_BannerRdr.SetPlayerRankData();
        if (FashionGameDataManager.IsInstanciated && FashionGameDataManager.Instance.GetAvatarSkin() is { } skin) PhotoBooth.CreateAvatarPhotoBooth(skin, photo => m_BannerRdr.SetAvatarImage(photo));
    }

    protected override void OnStart()
    {
        // Must come before the base, whose OnStart already starts the bump. For level 5 the banner
        // begins at 4.
        SetLevel((m_LevelUpData?.Level ?? 1) - 1, m_LevelUpData?.PreviousLevelProgress);
        base.OnStart();
    }

    protected override void ShowNextReward()
    {
        if (m_LevelUpShowed && !m_LevelUpIsInProgress) base.ShowNextReward();
        else if (!m_LevelUpIsInProgress) Play("Bump", () =>
        {
            m_LevelUpIsInProgress = true;
            UpdateLevel();
        });
        else
        {
            m_LevelUpIsInProgress = false;
            ShowFinalLevel();
            Play("Fade", () =>
            {
                m_BannerBehaviour.Live()?.Object.SetActive(false);
                base.ShowNextReward();
            });
        }
    }

    void UpdateLevel()
    {
        if (m_BannerRdr == null || m_LevelUpData?.PreviousLevelProgress is not { } before) return;
        CoroutineManager.Delay(c_TimeBeforeFill, () =>
        {
            // A press during the delay or the fill has already shown the final level, so both
            // callbacks check for that first.
            if (this != null && !m_LevelUpShowed) m_BannerRdr.FillSlider(Ratio(before), 1, () => { if (this != null && !m_LevelUpShowed) ShowFinalLevel(); });
        });
    }

    void ShowFinalLevel()
    {
        m_LevelUpShowed = true;
        SetLevel(m_LevelUpData?.Level ?? 0, m_LevelUpData?.NextLevelProgress);
    }

    void SetLevel(int level, ProgressForNextLevelData? progress)
    {
        // Without progress nothing is written, not even the level.
        if (progress != null) m_BannerRdr?.SetLevel(Math.Max(0, level), progress);
    }

    /// <summary>
    /// 30 of 120 gives 0.25; a missing value or an objective of zero gives 0 instead of a division.
    /// </summary>
    static float Ratio(ProgressForNextLevelData progress) => progress is { Progress: { } value, Objective: > 0 and var objective } ? (float)value / objective : 0;

    void Play(string animation, Action done)
    {
        if (m_BannerBehaviour == null)
        {
            done();
            return;
        }
        IsComing = true;
        CoroutineManager.DelayOneFrame(() => AnimActivator.PlayAnimations(m_BannerBehaviour.Live()?.Object, animation, onEndAnimation: () =>
        {
            // Comes before done: a kept press goes on one frame later and so meets the flags that
            // done has set.
            IsComing = false;
            if (this != null) done();
        }));
    }
}
