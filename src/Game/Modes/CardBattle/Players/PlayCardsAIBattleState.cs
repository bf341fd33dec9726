using PawBrawl.Modes.CardBattle.Cards;
using PawBrawl.Modes.CardBattle.Fighters;
using PawBrawl.Modes.CardBattle.Flow;

namespace PawBrawl.Modes.CardBattle.Players;

/// <summary>Plays a card at once for each foe that it has not answered, else one now and then.</summary>
public sealed class PlayCardsAIBattleState(BattleActorAI actor) : PlayerBattleState<BattleActorAI>(EPlayerBattleState.PlayCards, actor)
{
    const string c_Log = "BattleAI";

    float m_DecisionningTime, m_CurrentDecisionTime;
    BuddyBattleController? m_EnemyBuddyCtrl;

    public override void Enter()
    {
        base.Enter();
        WaitAnew();
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        if (!m_Actor.IsLocalPlayer && BattleManager.Instance.IsRivalWaiting) return;
        m_Actor.PlayerData.Update(World.Clock.Delta);
        // Buddies that have reached the goal are destroyed.
        m_Actor.EnemyBuddyBattleCtrls.RemoveAll(static foe => foe == null);
        if (m_Actor.EnemyBuddyBattleCtrls is [var first, ..]) m_EnemyBuddyCtrl = first;
        if (m_EnemyBuddyCtrl == null && m_CurrentDecisionTime < m_DecisionningTime)
        {
            m_CurrentDecisionTime += World.Clock.Delta;
            return;
        }
        if (RetrieveCardData() is { } card) Play(card);
        else if (m_Actor.PlayerData.CanChangeCards) GoTo(EPlayerBattleState.DrawCards);
        WaitAnew();
    }

    void WaitAnew()
    {
        m_CurrentDecisionTime = 0;
        m_DecisionningTime = Lehmer.Range(m_Actor.DecisionningTime.Min, m_Actor.DecisionningTime.Max);
    }

    /// <summary>The first that goes on with the chain, or any.</summary>
    BuddyCardData? RetrieveCardData()
    {
        var hand = m_Actor.PlayerData.Hand;
        TQLog.Log(c_Log, "Try to retrieve card");
        TQLog.Log(c_Log, $"Hand Count -> {hand.Count}");
        if (hand.Count == 0) return null;
        var last = m_Actor.PlayerData.Team.PrevCard;
        if (last != null && hand.FirstOrDefault(card => card.Links(last)) is { } linked)
        {
            TQLog.Log(c_Log, $" Retrieve a card with the same symbol or color as the previousSymbolUI ->{linked}");
            return linked;
        }
        var any = hand[Lehmer.Range(0, hand.Count)];
        TQLog.Log(c_Log, $"{(last != null ? " Break combo ->" : " Retrieve a random card inside the hand ->")}{any}");
        return any;
    }

    void Play(BuddyCardData card)
    {
        var player = m_Actor.PlayerData;
        if (InGameBattleState.BattleData!.BattleArea.GetBattleBuddy(card.BuddyData) is { } fighter)
        {
            TQLog.Log(c_Log, $"Activate Skill -> {card}");
            player.Team.PlayerPlayCard(player.PlayerID, card, player.Team.CanUseUltimate && fighter.CanCast);
            return;
        }
        TQLog.Log(c_Log, $"Deploy buddy -> {card}");
        if (!player.Team.PlayerPlayCard(player.PlayerID, card, false)) return;
        float? x = m_EnemyBuddyCtrl != null ? m_EnemyBuddyCtrl.Object.Position.X : null;
        DeployableArea.Live()?.SpawnBuddyInArea(player.Team, card.BuddyData, x, null);
        if (x == null) return;
        m_EnemyBuddyCtrl = null;
        if (m_Actor.EnemyBuddyBattleCtrls.Count > 0) m_Actor.EnemyBuddyBattleCtrls.RemoveAt(0);
    }
}
