using PawBrawl.Modes.CardBattle.Flow;
using PawBrawl.Modes.CardBattle.Hud;

namespace PawBrawl.Modes.CardBattle.Players;

/// <summary>A step of the local player's turn.</summary>
public abstract class HumanBattleState(EPlayerBattleState state, BattleActorHuman actor) : PlayerBattleState<BattleActorHuman>(state, actor)
{
    public static PlayerBuddyCardsUI? CardsUI => BattleManager.IsInstanciated ? BattleManager.Instance.BattleUI.Live()?.LocalPlayerCardsUI.Live() : null;

    protected void LockCards(bool lockCard)
    {
        if (m_Actor.IsLocalPlayer && CardsUI is { } cards) cards.LockCards(lockCard);
    }

    /// <summary>Puts the old hand away and takes a new one.</summary>
    protected void Draw(bool isFree)
    {
        DeployableArea.Live()?.ShowLightCube(false);
        LockCards(true);
        if (!m_Actor.IsLocalPlayer) return;
        if (CardsUI is { } cards) cards.DiscardAllCards(Take, playAnim: !isFree);
        else Take();

        void Take()
        {
            if (!Active) return;
            m_Actor.PlayerData.DrawCards(isFree);
            GoTo(EPlayerBattleState.PlayCards);
        }
    }
}
