using System.Numerics;
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.CardBattle.Cards;
using PawBrawl.Modes.CardBattle.Flow;
using PawBrawl.Modes.CardBattle.Hud;
using PawBrawl.UI.Controls;
using PawBrawl.UI.Layout;

namespace PawBrawl.Modes.CardBattle.Players;

/// <summary>The player throws cards: onto the field, onto a buddy that fights already, or away.</summary>
public sealed class PlayCardsHumanBattleState(BattleActorHuman actor) : HumanBattleState(EPlayerBattleState.PlayCards, actor)
{
    const float c_NoticeTime = 2;

    readonly HashSet<BuddyCardUI> m_CardsOnDrag = [];
    PlayerBuddyCardsUI? m_Cards;

    static Fighters.BattleAreaData? Field => InGameBattleState.BattleData?.BattleArea;

    public override void Enter()
    {
        base.Enter();
        m_Cards = CardsUI;
        if (m_Cards != null)
        {
            m_Cards.OnChangeCards += OnChangeCards;
            m_Cards.OnPlayingCard += OnPlayingCard;
            m_Cards.OnCardDragBegin += OnCardDragBegin;
            m_Cards.OnCardDragEnd += OnCardDragEnd;
        }
        LockCards(false);
    }

    public override void Exit()
    {
        // Cards that are being dragged go back to the hand.
        foreach (var card in m_CardsOnDrag.ToArray()) card.Live()?.LetGo(card.HeldAt, isPlayed: false);
        if ((object?)m_Cards != null)
        {
            m_Cards.OnChangeCards -= OnChangeCards;
            m_Cards.OnPlayingCard -= OnPlayingCard;
            m_Cards.OnCardDragBegin -= OnCardDragBegin;
            m_Cards.OnCardDragEnd -= OnCardDragEnd;
        }
        m_CardsOnDrag.Clear();
        DeployableArea.Live()?.ShowLanding(null, null);
        base.Exit();
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        m_Actor.PlayerData.Update(World.Clock.Delta);
        if (m_CardsOnDrag.FirstOrDefault(WantsPlace) is { } held) DeployableArea.Live()?.ShowLanding(held.HeldAt, m_Actor.PlayerData.Team);
        else DeployableArea.Live()?.ShowLanding(null, null);
    }

    static void Play(Guid sound) => new SoundEvent(sound).Play();

    /// <summary>Its buddy is not on the field yet.</summary>
    static bool WantsPlace(BuddyCardUI card) => card.BuddyCardData is { } data && Field?.Contain(data.BuddyData) == false;

    void OnChangeCards()
    {
        GoTo(EPlayerBattleState.DrawCards);
        Play(EFmodEvent.Battle_Deck_ResetCards1);
    }

    BuddyCardUI.EPlayCardResult OnPlayingCard(BuddyCardUI card, Vector2 dropScreenPos)
    {
        if (m_Actor.PlayerData is not { } player || card.BuddyCardData is not { } data) return BuddyCardUI.EPlayCardResult.InvalidArea;
        if (UserInterface.Current?.Pointers.AllAt(dropScreenPos).Exists(static o => o.GetAbove<ReplenishGaugeUI>() != null) == true)
        {
            if (!player.DiscardCard(data)) return BuddyCardUI.EPlayCardResult.InvalidArea;
            Play(EFmodEvent.Battle_Deck_Replenish1);
            return BuddyCardUI.EPlayCardResult.Discard;
        }
        if (!(Field?.Contain(data.BuddyData) == true ? UseSkill(player, data) : Deploy(player, data, dropScreenPos))) return BuddyCardUI.EPlayCardResult.InvalidArea;
        Play(EFmodEvent.Battle_Deck_PlayBattleCard1);
        return BuddyCardUI.EPlayCardResult.Play;
    }

    static bool UseSkill(BattlePlayerData player, BuddyCardData card)
    {
        bool isUltimate = BattleManager.Instance.BattleUI.Live()?.UltimateUI.Live()?.UltimateActivated ?? false;
        if (player.Team.PlayerPlayCard(player.PlayerID, card, isUltimate)) return true;
        if (isUltimate) MenuNotificationManager.Instance.Live()?.ShowNotification(Localization.GetLocalizedText("BattleUltimateOnlyInFight"), c_NoticeTime, ECanvasSortingLayer.AnnouncementUI);
        return false;
    }

    bool Deploy(BattlePlayerData player, BuddyCardData card, Vector2 screenPos) =>
        DeployableArea is { IsDestroyed: false } area && area.CheckValidArea(screenPos, player.Team)
        && player.Team.PlayerPlayCard(player.PlayerID, card, false) && area.DeployBuddy(screenPos, player.Team, card.BuddyData);

    void OnCardDragBegin(BuddyCardUI card)
    {
        m_CardsOnDrag.Add(card);
        Refresh(card, isHeld: true);
    }

    void OnCardDragEnd(BuddyCardUI card)
    {
        m_CardsOnDrag.Remove(card);
        Refresh(card, isHeld: false);
    }

    void Refresh(BuddyCardUI card, bool isHeld)
    {
        DeployableArea.Live()?.ShowLightCube(m_CardsOnDrag.Any(WantsPlace));
        if (card.BuddyCardData is { } data && Field?.GetBattleBuddy(data.BuddyData) is { } fighter) fighter.Selected = isHeld;
    }
}
