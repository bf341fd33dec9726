using MetaGames.VivuvevIvovaruva;
using PawBrawl.App.MetaGames;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Rewards;
using PawBrawl.Services.Screens;

namespace PawBrawl.Modes.Overworld.Adventure;

/// <summary>The walk: hop by hop, or in a flight that leaves the last three steps to be walked.</summary>
public sealed partial class VivuvevIvovaruvaTileManager
{
    const int c_LongestWalk = 9, c_StepsAfterFlight = 3, c_MostGifts = 4;
    const float c_Begin = 1, c_BeginAfterFlight = 0.4f, c_CutScene = 1.1f, c_Landing = 0.35f, c_Flight = 1.6f;

    /// <summary>The last gift is looked at before all are shown together.</summary>
    const float c_LastLook = 0.9f;

    bool m_IsChapterShown, m_IsChapterShowing;

    public void SyncTileAnimationDuration(float seconds)
    {
        m_BGTweener.Duration = seconds;
        m_Avatar.SetAnimationDuration(seconds);
    }

    public void AvatarJumpDone()
    {
        var tile = m_TileList[m_CurrentAnimationTileStep];
        m_BGTweener.StartValue = m_BackdropContainer.AnchoredPosition.X;
        tile.HighlightTile();
        tile.PlayLanding();
        m_ProgressBar.Live()?.MoveTo(m_CurrentAnimationTileStep);
        new SoundEvent(EFmodEvent.PawBrawl_MetaGames_BuddyAdventure_StepReward).Play();
        // Where nothing lies there is nothing to wait for.
        if (tile.HasItem) tile.PlayClaimedRewards();
        else CheckIsMovementEnd();
    }

    /// <summary>A gift, or the name of the chapter, has been shown: the figure goes on, or has arrived.</summary>
    public void CheckIsMovementEnd()
    {
        if (m_IsChapterShowing)
        {
            m_IsChapterShowing = false;
            BeginWalk();
        }
        else if (m_CurrentAnimationTileStep != m_CurrentModTileStep)
        {
            int from = m_CurrentAnimationTileStep++;
            m_IsPlayFastForwardDone |= m_CurrentAnimationTileStep == m_CurrentModTileStep;
            Jump(from, m_CurrentAnimationTileStep);
        }
        else
        {
            m_Avatar.Figure.Live()?.Act("CheerfulEmote");
            CoroutineManager.Delay(c_LastLook, () =>
            {
                ShowRewards();
                VivuvevIvovaruvaEventHandlers.TriggeredBuddyAdventureAnimation(isEndAnimation: true);
            }, this);
        }
    }

    public void OnAvatarPreFastForwardCutSceneEnded()
    {
        (m_IsPlayFastForward, m_IsPlayFastForwardDone, Server.HasPlayedAnimation) = (false, true, false);
        CoroutineManager.Delay(c_Landing, () =>
        {
            m_BGTweener.Stop();
            m_Avatar.SetAnimationLoop(false);
            m_Avatar.StartAvatarFlyIn();
            m_PreviousModTileStep = Math.Clamp(m_CurrentModTileStep - c_StepsAfterFlight, 0, Server.c_MaxTileCount + 1);
            for (int i = 0; i < m_PreviousModTileStep; i++) m_TileList[i].HideRewards();
            m_BGTweener.StartValue = 0;
            FillTiles();
            TQLog.Log("Replacing with m_CurrentModTileStep steps" + m_CurrentModTileStep);
            SetNumbers(m_CurrentData.Cycle);
            PlaceScene();
            TriggerWalk();
        }, this);
    }

    /// <summary>All gifts of the way together. Then the next land begins, or the road waits for the next win.</summary>
    public void ShowRewards()
    {
        if (m_ConsolidatedRewards.Length > 0) PopUpHelper.CreateRewardPopup(m_ConsolidatedRewards, stackItem: true, isRewardPurchased: false, GoOn, since: PBVivuvevIvovaruvaGameManager.Instance.Live()?.EnteredAt);
        else GoOn();
        EnableScrolling();
    }

    void GoOn()
    {
        if (m_CurrentModTileStep == Server.c_MaxTileCount && PBVivuvevIvovaruvaGameManager.Instance.Live() is { } adventure) adventure.EnterNextLand(VivuvevIvovaruvaEventHandlers.ShowBuddyAdventureNextStepsOverlay);
        else VivuvevIvovaruvaEventHandlers.ShowBuddyAdventureNextStepsOverlay();
    }

    void TriggerWalk()
    {
        if (Server.HasPlayedAnimation)
        {
            m_CurrentAnimationTileStep = m_CurrentModTileStep;
            if (m_CurrentData.CurrentTile != 0) m_TileList[m_CurrentAnimationTileStep].HighlightTile();
            VivuvevIvovaruvaEventHandlers.TriggeredBuddyAdventureAnimation(isEndAnimation: true);
            VivuvevIvovaruvaEventHandlers.ShowBuddyAdventureNextStepsOverlay();
            EnableScrolling();
            return;
        }
        VivuvevIvovaruvaEventHandlers.TriggeredBuddyAdventureAnimation(isEndAnimation: false);
        if (m_PreviousModTileStep > 0 || m_CurrentData.Cycle == 0 || m_IsChapterShown) BeginWalk();
        else ShowChapter();
    }

    /// <summary>A new land: its number, and all that its road holds.</summary>
    void ShowChapter()
    {
        m_IsChapterShown = m_IsChapterShowing = true;
        var items = m_TileData.FirstOrDefault(table => table.Cycle == m_CurrentData.Cycle).TileItemDetails ?? [];
        m_OverLay.AddRewards(items.GroupBy(static item => item.Item).Select(static gifts => new Tarvo.Data.PawBrawl.InventoryItemData { FriendlyId = gifts.Key, Amount = gifts.Sum(static gift => gift.ItemQty) }).Take(c_MostGifts));
        WhenSeen(() => m_OverLay.PlayLevelUpOverlay(m_CurrentData.Cycle + 1));
    }

    /// <summary>Nobody should miss how it begins.</summary>
    void WhenSeen(Action begin) => CoroutineManager.DelayUntil(static () => !BlackFader.IsCovering && !LoadingScreen.IsShowing, begin, this);

    void BeginWalk()
    {
        m_CurrentAnimationTileStep = m_TileList.Count == m_CurrentAnimationTileStep + 1 ? 0 : m_PreviousModTileStep + 1;
        WhenSeen(() =>
        {
            if (m_IsPlayFastForward) CoroutineManager.Delay(c_Begin, PlayFastForward, this);
            else CoroutineManager.Delay(m_IsPlayFastForwardDone ? c_BeginAfterFlight : c_Begin, () => Jump(m_PreviousModTileStep, m_CurrentAnimationTileStep), this);
        });
    }

    void Jump(int from, int to, float seconds = 0)
    {
        if (to != 0) m_BGTweener.EndValue += m_TilePositionList[from].X - m_TilePositionList[to].X;
        else m_BGTweener.EndValue = m_LevelMapData[0].BgStartPosition.X - m_TilePositionList[0].X;
        SyncTileAnimationDuration(seconds > 0 ? seconds : m_AnimationDuration);
        m_BGTweener.Play();
        m_Avatar.AvatarJump();
        new SoundEvent(EFmodEvent.PawBrawl_MetaGames_BuddyAdventure_MoveStep).Play();
        Server.HasPlayedAnimation = true;
    }

    /// <summary>The figure takes off, and the road rushes past below it.</summary>
    void PlayFastForward()
    {
        m_Avatar.SetAnimationLoop(true);
        m_Avatar.StartPreFastForwardScene();
        m_BGTweener.EndValue = RoadAt(m_CurrentModTileStep - c_StepsAfterFlight);
        m_BGTweener.Duration = c_Flight;
        m_BGTweener.Play();
        CoroutineManager.Delay(c_CutScene, () =>
        {
            m_FastForwardCutScene.Live()?.Object.SetActive(true);
            m_FastForwardCutScene.Live()?.SetBool("startPlay", true);
        }, this);
    }

    /// <summary>The player may look along the whole road.</summary>
    void EnableScrolling()
    {
        if (m_BackdropScrollRect == null || m_BackdropScrollRect.Enabled) return;
        // Explanations that end from now on no longer move the figure.
        if (m_Explanations != null) m_Explanations.OnAllRewardEventDone -= CheckIsMovementEnd;
        m_BGTweener.Stop();
        m_BackdropScrollRect.Enabled = true;
        FitRoad();
    }

    /// <summary>The view's contents are as wide as itself while the figure walks, and reach from the first tile to the last as soon as they may be scrolled.</summary>
    void FitRoad()
    {
        var content = m_BackdropScrollRect.Content!;
        float first = 0, way = 0, width = m_BackdropScrollRect.Get<Area>()!.Width;
        if (m_BackdropScrollRect.Enabled)
        {
            (first, way) = (RoadAt(0), RoadAt(0) - RoadAt(m_TilePositionList.Count - 1));
            m_BackdropContainer.AnchoredPosition = m_BackdropContainer.AnchoredPosition with { X = first - way / 2 };
        }
        (content.AnchorMin, content.AnchorMax) = (content.AnchorMin with { X = 0 }, content.AnchorMax with { X = 0 });
        content.SizeDelta = content.SizeDelta with { X = width + way };
        content.AnchoredPosition = content.AnchoredPosition with { X = (width + way) / 2 };
        if (way > 0) m_BackdropScrollRect.NormalizedPosition = new((first - RoadAt(m_CurrentModTileStep)) / way, 1);
    }

    /// <summary>The figure stays on its tile while the road is looked at.</summary>
    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        if (m_BackdropScrollRect == null || !m_BackdropScrollRect.Enabled) return;
        float x = Object.ToLocal(m_TileHolder[m_CurrentModTileStep].Object.Position).X;
        if (m_Avatar.Get<Area>() is { } figure) figure.AnchoredPosition = figure.AnchoredPosition with { X = x };
    }
}
