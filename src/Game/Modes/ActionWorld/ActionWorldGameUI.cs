using PawBrawl.App.Flow;
using PawBrawl.App.Panels;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.ActionWorld.Bag;
using PawBrawl.Modes.ActionWorld.Capture.Hud;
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
        // Signs and names in the land would hang in the picture of a capture.
        if (Object.Find("WorldToScreenUI")?.GetOrAdd<CanvasGroup>() is { } signs) signs.Alpha = panel == EActionWorldGameUIPanels.ActionWorld ? 1 : 0;
        return m_Panels.GetValueOrDefault(panel);
    }

    public void ShowExplorationScreen() => ShowScreen(EActionWorldGameUIPanels.ActionWorld);

    /// <param name="impossible">The net cannot hold the creature: there is nothing to play.</param>
    public CaptureUI? ShowCaptureScreen(bool impossible)
    {
        var screen = ShowScreen(impossible ? EActionWorldGameUIPanels.ImpossibleCapture : EActionWorldGameUIPanels.Capture).Live()?.GetBelow<CaptureUI>(includeInactive: true);
        screen.Live()?.FadeIn();
        return screen;
    }

    /// <summary>Puts an effect over everything; places count from the middle. None without a layer for that.</summary>
    /// <param name="turn">Turned by chance, up to so many degrees either way.</param>
    /// <param name="spreadX">Above 0 it takes the place of x: anywhere up to there on both sides. So does the next.</param>
    public SceneObject? CreateFX(SceneObject template, float x, float y, float turn = 0, float spreadX = 0, float spreadY = 0)
    {
        if (DynamicLayer == null) return null;
        var effect = template.Copy(DynamicLayer.Object, keepName: true);
        effect.LocalPosition = new(Spread(spreadX, x), Spread(spreadY, y), 0);
        if (turn != 0) effect.LocalAngles = new(0, 0, Spread(turn, 0));
        return effect;

        static float Spread(float reach, float without) => reach != 0 ? Lehmer.Range(-reach, reach) : without;
    }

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
        else if (button.Name.Contains("InventoryButton")) InventoryItemMenuState.Show(GameAppState.ActiveSubFsm!);
        else return false;
        return true;
    }
}
