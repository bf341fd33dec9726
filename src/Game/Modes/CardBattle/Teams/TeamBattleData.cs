using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Cards;
using PawBrawl.Modes.CardBattle.Fighters;
using PawBrawl.Modes.CardBattle.Flow;

namespace PawBrawl.Modes.CardBattle.Teams;

/// <summary>One side of a battle: its players, its hearts, and the chain of cards that charges its ultimate.</summary>
public sealed class TeamBattleData(string teamID)
{
    const float c_MaxHP = 3;

    readonly Dictionary<string, BattlePlayerData> m_Players = [];
    int m_Combo;
    float m_HP = c_MaxHP, m_UltimateMeter;

    public event Action<TeamBattleData>? OnComboBroken, OnComboReset, OnUltimateReady, OnUltimateUsed;
    public event Action<TeamBattleData, int>? OnComboChanged;
    public event Action<TeamBattleData, float>? OnUltimateMeterChanged;

    /// <summary>The last argument: it was played as an ultimate.</summary>
    public event Action<TeamBattleData, BattlePlayerData, BuddyCardData, bool>? OnCardPlayed;
    public event Action<float>? OnTakeDamage;

    /// <summary>The last heart is gone.</summary>
    public static event Action<TeamBattleData>? OnDie;

    /// <summary>What fighters do. The second argument is none for the boss.</summary>
    public static event Action<TeamBattleData, BuddyBattleController?>? OnBuddyTakeDamage, OnBuddyDie, OnBudddyCastEntrySkill, OnBudddyCastActiveSkill, OnBudddyCastUltimate;

    public string TeamID { get; } = teamID;
    public ETeamIndex TeamIndex { get; internal set; }
    public IReadOnlyDictionary<string, BattlePlayerData> Players => m_Players;

    /// <summary>The last card of the chain; none without one.</summary>
    public BuddyCardData? PrevCard { get; private set; }

    /// <summary>Cards that ever went on with a chain.</summary>
    public int TotalCombo { get; private set; }
    public int TotalUltimateUsed { get; private set; }

    public float HP => m_HP;
    public float MaxHP => c_MaxHP;
    public bool CanUseUltimate => m_UltimateMeter >= 1;

    /// <summary>Length of the present chain.</summary>
    public int Combo
    {
        get => m_Combo;
        set
        {
            if (value == m_Combo) return;
            m_Combo = value;
            OnComboChanged?.Invoke(this, value);
        }
    }

    /// <summary>0 to 1.</summary>
    public float UltimateMeter
    {
        get => m_UltimateMeter;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (value == m_UltimateMeter) return;
            m_UltimateMeter = value;
            OnUltimateMeterChanged?.Invoke(this, value);
            if (value >= 1) OnUltimateReady?.Invoke(this);
        }
    }

    /// <summary>None, with an error in the log, for somebody who is in the team already.</summary>
    public BattlePlayerData? AddPlayer(string playerID, PlayerBuddyCardDeckData deck)
    {
        var player = new BattlePlayerData(playerID, deck) { Team = this };
        if (m_Players.TryAdd(playerID, player)) return player;
        TQLog.Error($"Player {playerID} is already in the team");
        return null;
    }

    public bool ContainPlayer(string playerID) => m_Players.ContainsKey(playerID);

    public BattlePlayerData? GetPlayer(string playerID)
    {
        if (m_Players.TryGetValue(playerID, out var player)) return player;
        TQLog.Error($"Player {playerID} not found");
        return null;
    }

    /// <summary>
    /// The only way in which a card counts: a buddy on the field casts, the chain goes on or breaks. Sending out the buddy
    /// of a card that is not there yet is up to the caller. False when the card is not in the player's hand, or would
    /// waste an ultimate on a buddy that cannot cast now; it stays in the hand then.
    /// </summary>
    /// <param name="ultimate">Only with a full meter.</param>
    public bool PlayerPlayCard(string playerID, BuddyCardData card, bool ultimate)
    {
        var fighter = InGameBattleState.BattleData?.BattleArea.GetBattleBuddy(card.BuddyData);
        if (ultimate && fighter is { CanCast: false } || GetPlayer(playerID) is not { } player || !player.PlayCard(card)) return false;
        OnCardPlayed?.Invoke(this, player, card, ultimate);
        if (fighter != null && ultimate)
        {
            fighter.CastUltimate();
            UseUltimate();
            return true;
        }
        fighter?.CastActiveSkill();
        HandleCombo(card);
        return true;
    }

    public void UseUltimate()
    {
        if (!CanUseUltimate) return;
        ResetUltimateMeter();
        ResetCombo();
        TotalUltimateUsed++;
        OnUltimateUsed?.Invoke(this);
    }

    /// <summary>A card that shares neither colour nor sign with the last one breaks the chain, and begins none itself.</summary>
    public void HandleCombo(BuddyCardData card)
    {
        if (PrevCard != null && !card.Links(PrevCard))
        {
            ResetCombo();
            OnComboBroken?.Invoke(this);
            return;
        }
        Combo++;
        TotalCombo++;
        UltimateMeter += BattleRSD.Instance.UltimateComboRatio * m_Combo * BattleRSD.Instance.UltimateFillBaseAmount;
        PrevCard = card;
    }

    public void ResetCombo()
    {
        PrevCard = null;
        Combo = 0;
        OnComboReset?.Invoke(this);
    }

    /// <summary>Tells of the empty meter in any case.</summary>
    public void ResetUltimateMeter()
    {
        UltimateMeter = 0;
        OnUltimateMeterChanged?.Invoke(this, m_UltimateMeter);
    }

    public void CheatFillUltimateMeter() => UltimateMeter = 1;

    /// <summary>Below 0 it heals.</summary>
    public void TakeDamage(float damage)
    {
        float left = Math.Clamp(m_HP - damage, 0, MaxHP);
        if (left == m_HP) return;
        m_HP = left;
        OnTakeDamage?.Invoke(damage);
        if (left <= 0) OnDie?.Invoke(this);
    }

    internal void TellTakeDamage(BuddyBattleController buddy) => OnBuddyTakeDamage?.Invoke(this, buddy);
    internal void TellDie(BuddyBattleController? buddy) => OnBuddyDie?.Invoke(this, buddy);
    internal void TellCastEntrySkill(BuddyBattleController? buddy) => OnBudddyCastEntrySkill?.Invoke(this, buddy);
    internal void TellCastActiveSkill(BuddyBattleController? buddy) => OnBudddyCastActiveSkill?.Invoke(this, buddy);
    internal void TellCastUltimate(BuddyBattleController? buddy) => OnBudddyCastUltimate?.Invoke(this, buddy);
}
