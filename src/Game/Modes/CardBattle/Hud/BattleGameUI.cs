/*
 * Ties the parts of the battle HUD to the local player's data and to the events of that player's
 * team. FindComponents looks the parts up by name; assigning BattlePlayerData then hands the
 * player or the team on to each part that needs it and moves the two team subscriptions over. From
 * then on OnCardPlayed and OnComboReset drive the badge of the last card, while the other parts
 * listen for themselves. The boss's life bar stands apart: OnStart fills it from the battle data.
 * Assigning null on destruction takes the whole chain of subscriptions down again.
 */
using PawBrawl.App.Boot;
using PawBrawl.App.Panels;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.CardBattle.Cards;
using PawBrawl.Modes.CardBattle.Flow;
using PawBrawl.Modes.CardBattle.Teams;
using PawBrawl.UI.Motion;

namespace PawBrawl.Modes.CardBattle.Hud;

/// <summary>The interface of a card battle.</summary>
public sealed class BattleGameUI : GameUI
{
    const string c_SymbolChanged = "OnSymbolChanged", c_Reset = "OnReset";

    BattlePlayerData? m_BattlePlayerData;

    public UltimateUI? UltimateUI { get; private set; }
    public PlayerBuddyCardsUI? LocalPlayerCardsUI { get; private set; }

    /// <summary>The badge of the last card of the chain.</summary>
    public CardSymbolUI? PreviousSymbolUI { get; private set; }
    public ReplenishGaugeUI? ReplenishGaugeUI { get; private set; }
    public ComboIncentiveSpawnerUI? ComboIncentiveSpawnerUI { get; private set; }
    public HealthUI? BossHealthUI { get; private set; }

    [NotSetting]
    public BattlePlayerData? BattlePlayerData
    {
        get => m_BattlePlayerData;
        // The old team is unsubscribed first, so a new player, or the same one again, never leaves
        // a handler attached twice. Parts only get the data if FindComponents has already found
        // them, as nothing passes it on later. Null is valid and clears the parts too.
        set
        {
            if (m_BattlePlayerData != null)
            {
                m_BattlePlayerData.Team.OnCardPlayed -= OnCardPlayed;
                m_BattlePlayerData.Team.OnComboReset -= OnComboReset;
            }
            m_BattlePlayerData = value;
            if (value != null)
            {
                value.Team.OnCardPlayed += OnCardPlayed;
                value.Team.OnComboReset += OnComboReset;
            }
            if (UltimateUI != null) UltimateUI.TeamData = value?.Team;
            if (LocalPlayerCardsUI != null) LocalPlayerCardsUI.BattlePlayerData = value;
            if (ReplenishGaugeUI != null) ReplenishGaugeUI.PlayerData = value;
            if (ComboIncentiveSpawnerUI != null) ComboIncentiveSpawnerUI.TeamData = value?.Team;
        }
    }

    /// <summary>
    /// Part gives null for a name that is not found, so a layout may lack any of these, and every
    /// use has to check for it.
    /// </summary>
    protected override void FindComponents()
    {
        base.FindComponents();
        UltimateUI = Part<UltimateUI>("UltimateUI");
        LocalPlayerCardsUI = Part<PlayerBuddyCardsUI>("BuddyCardsArea");
        PreviousSymbolUI = Part<CardSymbolUI>("PreviousSymbolArea");
        ReplenishGaugeUI = Part<ReplenishGaugeUI>("ReplenishGauge");
        ComboIncentiveSpawnerUI = Part<ComboIncentiveSpawnerUI>("ComboIncentiveSpawner");
        BossHealthUI = Part<HealthUI>("BossHealthBar");
    }

    protected override void OnStart()
    {
        base.OnStart();
        var boss = InGameBattleState.BattleData?.RaidBoss;
        // Only a battle with a raid boss shows the bar; in others it is hidden and gets no data.
        if (boss == null) SetActive(BossHealthUI, false);
        else if (BossHealthUI != null) BossHealthUI.CharacterData = boss;
        // There is no previous card yet; OnCardPlayed switches the badge on with the first one.
        SetActive(PreviousSymbolUI, false);
    }

    protected override void OnDestroyed()
    {
        // Goes through the setter, which drops the team's references to this object.
        BattlePlayerData = null;
        base.OnDestroyed();
    }

    protected override bool OnUIButton(Button button)
    {
        // The base class goes first, and a button it has handled is not looked at again. True
        // means handled.
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains("Flee")) return false;
        AskForFlee();
        return true;
    }

    T? Part<T>(string name) where T : TQBehaviour => FindComponent<T>(out var part, name) ? part : null;

    void OnCardPlayed(TeamBattleData team, BattlePlayerData player, BuddyCardData card, bool ultimate)
    {
        // The && binds tighter than the ||: a card of another team is ignored, but with no player
        // set the team is not checked at all.
        if (m_BattlePlayerData != null && team != m_BattlePlayerData.Team || card == null || PreviousSymbolUI == null) return;
        PreviousSymbolUI.Object.SetActive(true);
        PreviousSymbolUI.Show(card);
        AnimActivator.PlayAnimations(PreviousSymbolUI.Object, c_SymbolChanged);
    }

    void OnComboReset(TeamBattleData team)
    {
        if (PreviousSymbolUI == null) return;
        // The change animation may still be running from the last card, and would play over the
        // reset.
        AnimActivator.StopAnimations(PreviousSymbolUI.Object, c_SymbolChanged);
        AnimActivator.PlayAnimations(PreviousSymbolUI.Object, c_Reset, mirrored: true);
    }

    /// <summary>
    /// Nothing happens until the player confirms. The scene comes from the temporary save, and the
    /// overworld is the fallback where there is none.
    /// </summary>
    static void AskForFlee() => Main.YesNoPopUp(Localization.GetLocalizedText("FleeBattleConfirmationMessage"), title: Localization.GetLocalizedText("FleeBattleConfirmationTitle"),
        onValidate: static () => GameManager.Instance.Live()?.ChangeScene(BattleGameManager.GetTempSaveToLoad()?.GameScene ?? EGameScene.Overworld),
        onCancel: static () => { }, yes: Localization.GetLocalizedText("Answer.RunAway"), no: Localization.GetLocalizedText("Answer.FightOn"));
}
