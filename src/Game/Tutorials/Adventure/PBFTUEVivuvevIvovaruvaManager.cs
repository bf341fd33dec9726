using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.MetaGames;
using PawBrawl.Data.Loadouts;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Rewards;
using PawBrawl.Services.Screens;
using PawBrawl.Tutorials.Hand;
using PawBrawl.Tutorials.Layer;
using PawBrawl.Tutorials.Lobby;
using PawBrawl.Tutorials.Menus;

namespace PawBrawl.Tutorials.Adventure;

/// <summary>
/// The first visit to the buddies' adventure: the doctor explains the road, a buddy comes out of the bushes and stays, and a hand shows the way
/// home. Who leaves before the buddy is his finds the same lesson again.
/// </summary>
public sealed class PBFTUEVivuvevIvovaruvaManager : TQBehaviour
{
    const string c_FSMReference = "FTUE_VivuvevIvovaruva", c_FingerTarget = "FTUEFingerTarget";

    static readonly FTUEInstructionData[] s_Instructions =
    [
        Says("Explanation", EDrZavaruzaExpression.Standard), Says("Sim", EDrZavaruzaExpression.Excited), Says("Room", EDrZavaruzaExpression.None),
        Says("LittleGuy", EDrZavaruzaExpression.Shocked), Says("Fluffkin", EDrZavaruzaExpression.Shocked, EBuddyToShow.Fluffkin), Says("Adorable", EDrZavaruzaExpression.Cheeky, EBuddyToShow.Fluffkin),
    ];

    PBVivuvevIvovaruvaFTUEMenuState m_FTUEMenuState = null!;
    Button? m_BackButton;
    TutorialInput? m_BackButtonClickAnim;

    /// <summary>The gifts of the way were shown, and nothing else covers the road.</summary>
    bool CanBegin => m_FTUEMenuState.InstructionRenderer != null && MobileMain.Fsm is { NextStatesCount: 0 } &&
        GameAppState.ActiveSubFsm?.TopState is { IsTopStateInHierarchy: true } && !BlackFader.IsFading && !LoadingScreen.IsShowing;

    protected override void OnCreate()
    {
        base.OnCreate();
        m_FTUEMenuState = PBFTUEInstructionMenuState.Begin<PBVivuvevIvovaruvaFTUEMenuState>(this, c_FSMReference);
        VivuvevIvovaruvaEventHandlers.OnTriggerBuddyAdventureAnimationEvent += OnBuddyAnimationTriggered;
    }

    protected override void OnDestroyed()
    {
        VivuvevIvovaruvaEventHandlers.OnTriggerBuddyAdventureAnimationEvent -= OnBuddyAnimationTriggered;
        FTUERewardFlag.Instance.OnAllRewardEventDone -= FirstBuddyExplained;
        if (m_BackButton != null) m_BackButton.Clicked -= BackButtonClicked;
        base.OnDestroyed();
    }

    /// <summary>The figure is on its way for a while first.</summary>
    void OnBuddyAnimationTriggered(bool hasArrived)
    {
        if (!hasArrived) return;
        VivuvevIvovaruvaEventHandlers.OnTriggerBuddyAdventureAnimationEvent -= OnBuddyAnimationTriggered;
        CoroutineManager.DelayUntil(() => CanBegin, () =>
        {
            // The overlay lies where the doctor's words appear.
            VivuvevIvovaruvaEventHandlers.HideBuddyAdventureNextStepsOverlay();
            m_FTUEMenuState.ShowDarkOverlay();
            new FTUESpeech(m_FTUEMenuState, s_Instructions, InstructionsEnded).Begin();
        }, this);
    }

    void InstructionsEnded()
    {
        m_FTUEMenuState.HideDarkOverlay();
        m_FTUEMenuState.HideInstruction(() => FTUERewards.EarnReward(new(FTUEType.VivuvevIvovaruva, 1, RewardPopupClosed, RewardPopupClosed), RewardReceived));
    }

    /// <summary>The services have given the buddy to the player, so the step is done whether he looks at it or not.</summary>
    static void RewardReceived()
    {
        PBFTUEManager.EndFTUEStep(FTUEType.VivuvevIvovaruva);
        PBFTUEManager.EndFTUEStep(FTUEType.UI);
        FTUERewardFlag.Instance.RaiseRewardFlag(FTUERewardFlag.FirstBuddy);
        FTUERewardFlag.Instance.RaiseFeatureFlag(FTUERewardFlag.FirstBuddy);
    }

    void RewardPopupClosed()
    {
        if (this == null) return;
        m_FTUEMenuState.EnableSkipButton(false);
        FTUERewardFlag.Instance.OnAllRewardEventDone += FirstBuddyExplained;
        FTUERewardFlag.Instance.FireAllRewardFlag();
    }

    void FirstBuddyExplained()
    {
        FTUERewardFlag.Instance.OnAllRewardEventDone -= FirstBuddyExplained;
        FTUERewardFlag.Instance.FireAllFeatureFlag();
        VivuvevIvovaruvaEventHandlers.ShowBuddyAdventureNextStepsOverlay();
        if (World.Find(c_FingerTarget) is not { } target) return;
        m_BackButtonClickAnim = m_FTUEMenuState.PlayClickAnim(target, m_BackButtonClickAnim.Live());
        m_BackButton = target.GetAbove<Button>();
        if (m_BackButton != null) m_BackButton.Clicked += BackButtonClicked;
    }

    void BackButtonClicked() => m_BackButtonClickAnim.Live()?.StopAndDestroy();

    static FTUEInstructionData Says(string key, EDrZavaruzaExpression face, EBuddyToShow buddy = EBuddyToShow.None) => new(key, EFTUELocalizationKey.FTUEVivuvevIvovaruva, face, buddy);
}
