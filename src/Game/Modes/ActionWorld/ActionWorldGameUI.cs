using PawBrawl.App.Flow;
using PawBrawl.App.Panels;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.ActionWorld.Exploration;

namespace PawBrawl.Modes.ActionWorld;

/// <summary>The objects of these names hold what belongs to each.</summary>
public enum EActionWorldGameUIPanels { ActionWorld, Capture, ImpossibleCapture, Count }

/// <summary>The interface of a land that can be walked: one panel at a time.</summary>
public sealed class ActionWorldGameUI : GameUI
{
    readonly Dictionary<EActionWorldGameUIPanels, SceneObject> m_Panels = [];

    /// <summary>None without a panel of that kind; the others go all the same.</summary>
    public SceneObject? ShowScreen(EActionWorldGameUIPanels panel)
    {
        foreach (var (kind, found) in m_Panels) found.Live()?.SetActive(kind == panel);
        return m_Panels.GetValueOrDefault(panel);
    }

    public void ShowExplorationScreen() => ShowScreen(EActionWorldGameUIPanels.ActionWorld);

    protected override void OnCreate()
    {
        base.OnCreate();
        for (var panel = EActionWorldGameUIPanels.ActionWorld; panel < EActionWorldGameUIPanels.Count; panel++)
            if (Object.Find(panel.ToString()) is { } found) m_Panels[panel] = found;
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("Overworld"))
        {
            ActionWorldGameManager.ClearTempSave();
            GameManager.Instance.Live()?.ChangeScene(EGameScene.Overworld);
        }
        else if (button.Name.Contains("CatchButton")) WalkingControls.Catch();
        else if (button.Name.Contains("InventoryButton")) GameAppState.ActiveSubFsm?.SetState(EAppState.InventoryItemMenu, FSM.EStack.Push);
        else return false;
        return true;
    }
}
