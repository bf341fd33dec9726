using PawBrawl.App.Flow;
using PawBrawl.App.Panels;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Saves;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Hud;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;
using PawBrawl.Services.Input;

namespace PawBrawl.Match.Cheats;

/// <summary>For developers: switches for saves, data and picture, and a button for each cheat code that can run here.</summary>
public sealed class CheatUI : ProceduralViewUI
{
    static bool s_IsProfilerEnabled;

    readonly List<Toggle> m_LevelContextToggles = [];
    readonly Dictionary<Toggle, List<Button>> m_Folded = [];
    SceneObject m_Profiler = null!;

    public void CreateUI()
    {
        ActivateView(true);
        SetTitle("Cheats");
        foreach (string name in (string[])["PullData", "ResetSave", "Uncheat", "DebugMenu"]) CreateButton(name);
        CreateToggle("HighQuality", isOn: MainSave.QualityLevel == EQualityLevel.Medium);
        CreatePBCheatCode(EGameScene.None);
        if (GameManager.Instance is { GameScene: not EGameScene.None } scene) CreatePBCheatCode(scene.GameScene);

        CreateSpace();
        CreateTitle("Others");
        CreateCategory("Misc");
        CreateToggle("NoAds", isOn: MainSave.NoAds);
        CreateToggle("Profiler", isOn: s_IsProfilerEnabled);
        CreateSpace();
        CreateCategory("Contexts");
        CreateLevelContexts();
    }

    /// <summary>Its codes, folded by their categories. Those that only a host may run have no button elsewhere.</summary>
    public void CreatePBCheatCode(EGameScene scene)
    {
        if (PBCheatCodeManager.GetCategories(scene)?.ToArray() is not { Length: > 0 } categories) return;
        CreateSpace();
        CreateTitle(scene == EGameScene.None ? "Common" : scene.ToString());
        bool isHost = ServerNetworker.Instance.Live() is { HasStateAuthority: true };
        foreach (string category in categories)
        {
            if (CreateFoldout(category) is not { } foldout) continue;
            var buttons = m_Folded[foldout] = [];
            foreach (var code in PBCheatCodeManager.GetCheatCodes(scene, category))
                if ((isHost || !code.StateAuthorityOnly) && CreateButton(code.Name) is { } button) buttons.Add(button);
            Unfold(foldout, false);
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        PBCheatCodes.Init();
        // It shows its figures while this panel is closed.
        if (PawBrawlGameUI.Instance != null && FindGameObject(out m_Profiler, "Profiler", root: PawBrawlGameUI.Instance.Object)) m_Profiler.SetActive(s_IsProfilerEnabled);
    }

    protected override void OnStart()
    {
        base.OnStart();
        CreateUI();
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("Uncheat")) CheatActivator.Deactivate();
        else if (button.Name.Contains("ResetSave")) ResetSave();
        else if (button.Name.Contains("DebugMenu")) GameManager.Instance.Live()?.ChangeScene(EGameScene.PBDebugMenu);
        else return PBCheatCodeManager.TryExecuteCheatCode(button.Name, VoduzNetworker.IsMainPlayerSet ? new PlayerRef(VoduzNetworker.MainPlayer.GetPlayerRef()) : null);
        return true;
    }

    protected override bool OnUIToggle(Toggle toggle, bool onOff)
    {
        if (base.OnUIToggle(toggle, onOff)) return true;
        if (m_Folded.ContainsKey(toggle)) Unfold(toggle, onOff);
        else if (toggle.Name.Contains("NoAds")) MainSave.NoAds = onOff;
        else if (toggle.Name.Contains("Profiler")) m_Profiler.Live()?.SetActive(s_IsProfilerEnabled = onOff);
        else if (toggle.Name.Contains("HighQuality")) MainSave.QualityLevel = onOff ? EQualityLevel.Medium : EQualityLevel.Low;
        else if (m_LevelContextToggles.Contains(toggle)) SelectLevelContext(toggle, onOff);
        else return false;
        return true;
    }

    void CreateLevelContexts()
    {
        var group = Object.GetOrAdd<ToggleGroup>();
        foreach (var context in Enum.GetValues<ELevelContext>())
        {
            if (CreateToggle(context.ToString()) is not { } toggle) continue;
            toggle.Group = group;
            if (context == TQSetup_Context.CurrentLevelContext) toggle.SetSilently(true);
            m_LevelContextToggles.Add(toggle);
        }
    }

    void Unfold(Toggle foldout, bool isOpen)
    {
        foreach (var button in m_Folded[foldout]) button.Object.SetActive(isOpen);
    }

    static void SelectLevelContext(Toggle toggle, bool onOff)
    {
        if (!onOff || !Enum.TryParse(toggle.Name, out ELevelContext context) || context == TQSetup_Context.CurrentLevelContext) return;
        TQSetup_Context.CurrentLevelContext = context;
        GameAppState.ReloadCurrentState();
    }

    static void ResetSave()
    {
        MainSave.ResetSave();
        ProgressionSave.ResetSave();
        FSMState.WriteValue(EStateExchange.SceneToLoad, EGameScene.None);
        GameAppState.ReloadCurrentState();
    }
}
