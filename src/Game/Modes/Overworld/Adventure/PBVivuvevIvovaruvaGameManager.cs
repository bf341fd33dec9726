using Newtonsoft.Json;
using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.MetaGames;
using PawBrawl.App.Scenes;
using PawBrawl.Online.Analytics;
using PawBrawl.Online.MetaGames;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;
using PawBrawl.Tutorials;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Modes.Overworld.Adventure;

/// <summary>
/// Runs the scene of the buddies' adventure: moves the player as far as he has earned it, asks what lies on the tiles, and tells
/// when all of it is known. Without an answer the player chooses whether to ask again or to go back to the lobby.
/// </summary>
public sealed class PBVivuvevIvovaruvaGameManager : PBMetaGameManager
{
    AdventureCycleRewardsData? m_CycleRewardsData;

    public event Action<AdventureCycleRewardsData>? OnVivuvevIvovaruvaCycleDataReceived;
    public event Action<AdventureCycleRewardsData>? OnVivuvevIvovaruvaCycleRewardsDataReceived;
    public event Action<AdventureAdvancementData>? OnVivuvevIvovaruvaAdvancementDataReceived;
    public event Action? OnAllVivuvevIvovaruvaDataReceived;

    /// <summary>An answer is missing, and the player is asked what to do.</summary>
    public event Action? OnDataMissing;

    public static new PBVivuvevIvovaruvaGameManager? Instance => GameManager.Instance as PBVivuvevIvovaruvaGameManager;

    /// <summary>Of the inventory, before the figure's way was asked for and its gifts were booked.</summary>
    public int? EnteredAt { get; private set; }

    public bool IsAllDataReceived => m_CycleRewardsData != null;

    public void GetAllVivuvevIvovaruvaData()
    {
        if (!MGGraphQLAdventureRequestManager.Instance.IsValid("MGGraphQLAdventureRequestManager.Instance")) return;
        MGGraphQLAdventureRequestManager.Instance!.QueryGetCycleRewards(data =>
        {
            if (this == null) return;
            if (data != null) TriggerVivuvevIvovaruvaCycleRewardsDataReceived(data);
            else AskAgain(GetAllVivuvevIvovaruvaData);
        });
    }

    public void TriggerVivuvevIvovaruvaCycleRewardsDataReceived(AdventureCycleRewardsData? data)
    {
        if (data == null) return;
        m_CycleRewardsData = data;
        OnVivuvevIvovaruvaCycleRewardsDataReceived?.Invoke(data);
        OnVivuvevIvovaruvaCycleDataReceived?.Invoke(data);
        TriggerAllVivuvevIvovaruvaCycleDataReceived();
    }

    public void TriggerAllVivuvevIvovaruvaCycleDataReceived()
    {
        if (IsAllDataReceived) OnAllVivuvevIvovaruvaDataReceived?.Invoke();
    }

    /// <summary>Steps may be left at the end of a land. They lead on at once: the scene begins anew, and is told of the way once more.</summary>
    public async void EnterNextLand(Action orElse)
    {
        var requests = MGGraphQLAdventureRequestManager.Instance!;
        bool hasAnswer = await requests.MutationAdvancementData();
        if (this == null) return;
        if (hasAnswer && requests.HasProgress()) TriggerAdvancementDataReceived(requests.Advancement);
        else orElse();
    }

    /// <summary>The interface answers it by beginning the scene anew.</summary>
    public void TriggerAdvancementDataReceived(AdventureAdvancementData? data)
    {
        TQLog.Log("Trigger Advancement Data received." + JsonConvert.SerializeObject(data));
        if (data != null) OnVivuvevIvovaruvaAdvancementDataReceived?.Invoke(data);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // The lobby makes it; whoever starts in this scene has none yet.
        if (MGGraphQLAdventureRequestManager.Instance == null) ComponentContainer.AddTQComponent<MGGraphQLAdventureRequestManager>();
        AmplitudeAnalytics.Instance.SendMetagameEntered(MGGraphQLAdventureRequestManager.c_Name);
        if (PBFTUEManager.FTUEVivuvevIvovaruvasEnabled) PBFTUEManager.InstantiateFTUEVivuvevIvovaruvaManager(Object);
        EnteredAt = ClientPlayFabManager.InventoryModule?.Moment;
        Advance();
    }

    async void Advance()
    {
        bool hasAnswer = await MGGraphQLAdventureRequestManager.Instance!.MutationAdvancementData();
        if (this == null) return;
        if (hasAnswer)
        {
            GetAllVivuvevIvovaruvaData();
            return;
        }
        // He may have been moved all the same, and own what lay on the way.
        ClientPlayFabManager.InventoryModule?.Refresh(static () => { }, static _ => { });
        AskAgain(Advance);
    }

    /// <summary>As soon as there is a screen to ask on.</summary>
    void AskAgain(Action request) => CoroutineManager.DelayUntil(static () => GameAppState.ActiveSubFsm?.TopState is PBVivuvevIvovaruvaPlayState && !BlackFader.IsFading, () =>
    {
        OnDataMissing?.Invoke();
        Main.PopUp(Localization.GetLocalizedText("Adventure_NoAnswer"), onValidate: request, onCancel: PBMetaGameUI.GoToHome,
            yes: Localization.GetLocalizedText("Ui_Retry"), no: Localization.GetLocalizedText("Adventure_Leave"));
    }, this);
}
