using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Panels;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;
using PawBrawl.Framework.HexGrid;
using PawBrawl.Modes.ActionWorld.Bag;
using PawBrawl.Modes.ActionWorld.Facilities;
using PawBrawl.Modes.CardBattle.Menus;
using PawBrawl.Modes.Overworld.Hud;
using PawBrawl.Modes.Overworld.Landmarks;
using PawBrawl.Modes.Overworld.Lands;
using PawBrawl.Modes.Overworld.Ship;
using Tarvo.Data.StarHollow;

namespace PawBrawl.Modes.Overworld;

/// <summary>The ways from the map: into a land next to the player, to party and exchange, into a battle with another player, and home.</summary>
public sealed class OverworldGameUI : GameUI
{
    SceneObject? m_OverworldHexDecalGO, m_Ways, m_Panel, m_Choosing;
    LandChoice? m_Choice;
    bool m_IsAdjacentLandSelectionActive;

    public static void OpenExchangeYesNoPopup() => Main.YesNoPopUp("", title: Localization.GetLocalizedText("Ui_Trade"), onValidate: static () => ExchangeBuddyTypeState.Show(GameAppState.ActiveSubFsm!), onCancel: static () => { }, popupVariant: "ExchangePopUp");

    /// <summary>What the player walks in when he lands there.</summary>
    public static EGameScene GetSceneTypeFromLand(Land land) => land.Biome switch
    {
        _ when BuildingSpawner.Instance.Live()?.CheckIsBuildingTile(land) == true => EGameScene.ActionWorldBuilding,
        ELandBiome.SANDY => EGameScene.ActionWorldSand,
        ELandBiome.ROCKY => EGameScene.ActionWorldRock,
        ELandBiome.SNOWY => EGameScene.ActionWorldSnow,
        _ => EGameScene.ActionWorld,
    };

    /// <summary>Lets the player choose among the lands around him. Meanwhile the ship waits.</summary>
    public void ToggleAdjacentLandSelection(bool on)
    {
        m_IsAdjacentLandSelectionActive = on;
        ORBShipMoveController.SetAllowUserMovement(!on);
        if (ORBShipCamController.IsInstanciated) ORBShipCamController.Instance.IsRaised = on;
        // The ship's name would cover those of the lands.
        if (ORBShip.Instance != null) ORBShip.Instance.ShowName(!on);
        SetActive(m_OverworldHexDecalGO, on);
        SetActive(m_Ways, !on);
        SetActive(m_Panel, !on);
        SetActive(m_Choosing, on);
        SetActive(m_Choice, on);
    }

    /// <summary>Flies to a land and goes down into it.</summary>
    public void GoToActionWorld(Land land)
    {
        TQLog.Log("Overworld", $"Loading land {land.Name} of type {land.Biome}");
        ORBShipMoveController.OnArrivedAtDestination += OnArrived;
        ORBShipMoveController.AskShipToMoveToLand(land);
    }

    protected override void FindComponents()
    {
        base.FindComponents();
        (m_Ways, m_Panel, m_Choosing) = (Object.Find("Ways"), Object.Find("MainControlPanel"), Object.Find("Choosing"));
        m_Choice = Object.GetBelow<LandChoice>(includeInactive: true);
        if (m_Choice != null) m_Choice.Taken += Visit;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Land.OnLandClicked += Visit;
        // Also after each menu over the map: what was bought or traded there changes it.
        if (FindComponent<Text>(out var wish, "WishText")) wish.Value = NextWish.Say();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Land.OnLandClicked -= Visit;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ORBShipMoveController.OnArrivedAtDestination -= OnArrived;
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (!OverworldGameManager.Instance.IsValid("OverworldGameManager instance not found")) return;
        m_OverworldHexDecalGO = OverworldManager.Instance.Live()?.OverworldRoot.Live()?.Find("OverworldHexDecal");
    }

    protected override bool OnUIToggle(Toggle toggle, bool onOff)
    {
        if (base.OnUIToggle(toggle, onOff)) return true;
        if (!toggle.Name.Contains("ActionWorld")) return false;
        ToggleAdjacentLandSelection(onOff);
        return true;
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("Party")) PartyMenuState.Show(GameAppState.ActiveSubFsm!);
        else if (button.Name.Contains("Exchange")) OpenExchangeYesNoPopup();
        else if (button.Name.Contains("BattlePVPMode")) StartDuelMenuState.Show(GameAppState.ActiveSubFsm!, []);
        else if (button.Name.Contains("Home")) GameManager.Instance.Live()?.ChangeScene(EGameScene.PBMainLobby);
        else return false;
        return true;
    }

    /// <summary>Only those next to the player's own, and that one, are near enough.</summary>
    void Visit(Land land)
    {
        if (!m_IsAdjacentLandSelectionActive || OverworldManager.Instance.Live()?.CurrentLocationLandIdx is not { } here) return;
        var around = new HexCell[HexCell.DiskSize(1)];
        if (!around[..here.Disk(1, around)].Contains(land.H3Index)) return;
        // He has chosen: neither another land nor the stick can take him away from there.
        m_IsAdjacentLandSelectionActive = false;
        SetActive(m_OverworldHexDecalGO, false);
        SetActive(m_Choosing, false);
        SetActive(m_Choice, false);
        SetActive(Object.Find("ActionWorldToggle"), false);
        GoToActionWorld(land);
    }

    void OnArrived(Land land)
    {
        ORBShipMoveController.OnArrivedAtDestination -= OnArrived;
        var scene = GetSceneTypeFromLand(land);
        // What lies over the map by then is closed first.
        if (ORBShip.Instance != null) ORBShip.Instance.StartTransferAnim(() => CoroutineManager.DelayUntil(static () => OverworldPlayState.HasControl, () => GameManager.Instance.Live()?.ChangeScene(scene)));
    }
}
