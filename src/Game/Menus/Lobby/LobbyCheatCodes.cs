using PawBrawl.App.Flow;
using PawBrawl.App.MetaGames;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Input;
using PawBrawl.Online.MetaGames;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Lobby;

/// <summary>The developers' codes for the lobby: the way to each of its screens, and what else is hard to reach.</summary>
public static class LobbyCheatCodes
{
    const string c_MetaGames = "Meta Games", c_Screens = "Quick Screens Access", c_Buddy = "Viveruz";

    static bool s_IsInitialized;

    /// <summary>Once in a run; does nothing before the lobby has its screens.</summary>
    public static void Init()
    {
        if (s_IsInitialized || PBMainLobbyPlayAppState.Instance?.StateMachine is not { } screens) return;
        s_IsInitialized = true;
        Add("Buddies", "Loose Viveruz", EKey.None, static () => ClientPlayFabManager.InventoryItemManager?.RemoveItem(c_Buddy, 1));
        Add("Dev pack", "Unlock dev pack", EKey.None, static () => MGGraphQLRequestsManager.Instance?.MutationUnlockStarterPack(static () => ClientPlayFabManager.InventoryModule?.Refresh(static () => { }, static _ => { })));
        Add(c_MetaGames, "Go To Buddies Adventure", EKey.F6, static () => GameManager.Instance.Live()?.ChangeScene(EGameScene.PBVivuvevIvovaruva));
        foreach (var scene in (ReadOnlySpan<EGameScene>)[EGameScene.PBMainLobby, EGameScene.PBVivuvevIvovaruva])
            PBCheatCodeManager.AddCheatCode(scene, c_MetaGames, "Time Speed", static (_, _) => MGCheatTime.Toggle());
        foreach (var screen in Enum.GetValues<EPBAppState>().Where(screen => screens.GetState(screen) != null).OrderBy(static screen => screen.ToString(), StringComparer.Ordinal))
            Add(screen == EPBAppState.BuddyAdventureCheckProgress ? c_MetaGames : c_Screens, screen.ToString(), EKey.None, () => PBMainLobbyPlayAppState.Instance?.StateMachine?.ChangeState(screen));
        PBCheatCodeManager.AddCheatCode(EGameScene.None, "FTUE", "Disable FTUE", static (_, _) =>
        {
            if (PBFTUEManager.FTUEEnabled) PBFTUEManager.CompelteFTUEAndSwitchScene();
        }, EKey.Space);
    }

    static void Add(string category, string name, EKey key, Action run) => PBCheatCodeManager.AddCheatCode(EGameScene.PBMainLobby, category, name, (_, _) => run(), key);
}
