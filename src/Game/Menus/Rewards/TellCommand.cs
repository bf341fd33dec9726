/*
 * Opens one of the game's pop-ups on demand, filled with sample data, so that it can be looked at
 * without earning it. The first argument picks the pop-up and the second names a catalog item,
 * "Crystal" when it is left out. The item is looked up before the kind is examined, so an unknown
 * item is reported first, even for kinds such as "wins" that make no use of it. Some kinds need
 * the lobby or the active state machine to be there already.
 */
using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Scripting;
using PawBrawl.Menus.League;
using PawBrawl.Menus.Lobby;
using PawBrawl.Menus.Shop;
using PawBrawl.Services.Screens;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Rewards;

/// <summary>Opens what tells a player of a purchase, a reward or the league, with made-up ones: most of these come once in weeks.</summary>
sealed class TellCommand : ScriptCommand
{
    /// <summary>
    /// Both the usage line and the error for an unknown kind are built from this list. The switch
    /// in Begin has its own labels, so a new kind must be added in both places.
    /// </summary>
    static readonly string[] s_Kinds = ["level", "won", "bought", "boost", "offer", "poor", "worn", "wins", "season", "seasonover", "benefits"];

    public override string Usage => $"tell {string.Join('|', s_Kinds)} [ITEM]";

    public override void Begin(string[] args)
    {
        // Used by "poor" and "worn", which open their menus on this state machine.
        var game = GameAppState.ActiveSubFsm!;
        string item = args.ElementAtOrDefault(1) ?? "Crystal";
        // A null reward and one without catalog data are refused alike, which is what allows the
        // null-forgiving access in the next statement.
        PossibleReward[] rewards = PossibleReward.GetFrom(item, 1500) is { CatalogItemData: not null } reward ? [reward] : throw new ArgumentException($"The catalog has no '{item}'.");
        var catalogItem = rewards[0].CatalogItemData!;
        switch (args[0])
        {
            case "level":
                // The sample passes from 1100 of 1200 in the old level to 40 of 1300 in the new
                // one; the 12 in the text has to agree with Level here.
                PopUpHelper.DisplayLevelUpPopup(rewards, new PlayerLevelUpData { Level = 12, PreviousLevelProgress = new() { Progress = 1100, Objective = 1200 }, NextLevelProgress = new() { Progress = 40, Objective = 1300 } },
                    null, Localization.GetLocalizedText("LevelUpTo", 12));
                break;
            case "won" or "bought": PopUpHelper.CreateRewardPopup(rewards, stackItem: true, args[0] == "bought", onValidation: null); break;
            case "boost": PopUpHelper.DisplayAutoConsumableEarned(rewards, null, Localization.GetLocalizedText("RewardPopupObtained")); break;
            case "offer": PurchaseManager.Instance.OpenShopItemConfirmationScreen(catalogItem); break;
            case "poor": ShopInsufficientBalancePopUpMenuState.Show(game, item == "Lumite" ? ECollectableType.CoinPremium : ECollectableType.Coin); break;
            case "worn": ShopConfirmationOverlayMenuState.Show(game, catalogItem); break;
            case "wins":
                // The pop-up call below has no parameter for this data, so it is handed over
                // separately and beforehand.
                DayWinsPopUpContent.AddNextData((2, new List<CycleObtainableRewardItemData>()));
                Main.PopUp(Localization.GetLocalizedText("DayWins.Info"), Localization.GetLocalizedText("DayWins.Reset", DisplayHelper.DisplayTimeSpanHighestUnit(new TimeSpan(7, 25, 0))), Localization.GetLocalizedText("DayWins.Title"),
                    onValidate: static () => { }, onClose: static () => { }, popupVariant: "PawBrawl/DayWinsPopup", yes: Localization.GetLocalizedText("DayWins.Play"));
                break;
            case "season":
                ZenithLeagueFinalRankPopUpState.Show(PBMainLobbyPlayAppState.Instance!.StateMachine!, new() { FinalRank = EZenithLeagueRankType.Platinum, SeasonName = Localization.GetLocalizedText("League_SeasonName", 4, Localization.GetLocalizedText("Season_ThunderPlums")) });
                break;
            case "seasonover": Main.PopUpInfo(Localization.GetLocalizedText("MainMenuLobby_ZLSeasonEnded"), null, "", null, "PawBrawl/ZenithLeague/ZenithSeasonEndPopUp"); break;
            case "benefits": Main.PopUpInfo(Localization.GetLocalizedText("Zenith_Benefits"), title: Localization.GetLocalizedText("Zenith_BenefitsTitle"), popupVariant: "PawBrawl/ZenithLeague/ZenithLeagueBenefitsPopUp"); break;
            default: throw new ArgumentException($"'{args[0]}' is none of {string.Join(", ", s_Kinds)}.");
        }
    }

    /// <summary>
    /// Waits for a running fade and not for the player: the command can be done while its pop-up is
    /// still open.
    /// </summary>
    public override bool IsDone() => !BlackFader.IsFading;
}
