using PawBrawl.App.Boot;
using PawBrawl.App.Cameras;
using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Photos;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Stage;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Session;
using PawBrawl.UI.Motion;

namespace PawBrawl.Match.Screens;

/// <summary>What a player sees of the waiting room: who has come, how long it takes, and what he brings.</summary>
public sealed class WaitingRoomScreen : StateRenderer
{
    const string c_PlatformNamePath = "WaitingRoomPlatformMesh", c_Curtain = "Curtain", c_OpenCurtain = "OpenCurtain";

    /// <summary>Seconds, however long the avatar's clothes take.</summary>
    const float c_LongestCurtain = 6;

    /// <summary>Seconds from which on there is something of the avatar.</summary>
    const float c_UntilSeen = 0.6f;

    readonly Dictionary<NetworkPlayerStatus, TeamSetupAvatarRenderer> m_SetupAvatarRenderers = [];
    SceneObject m_AvatarTemplate = null!;
    Text m_InformationText = null!, m_ReadyInfosText = null!;
    Text? m_ChosenName;
    Button m_ReadyButton = null!;
    TabsRenderer? m_QuickInventoryTabsRenderer;
    EquipmentTabsContentRenderer? m_WeaponRenderer, m_UltimateRenderer;
    (FriendlyID? Weapon, FriendlyID? Ultimate, bool IsReady, bool HasCatalog)? m_Known;

    /// <summary>For which the player has said that he is ready. The host hears it, however late: said once more, it would take that back.</summary>
    NetworkPlayerStatus? m_ReadySeat;

    static NetworkPlayerStatus? Own => NetworkPlayerStatus.GetLocalNetworkPlayerStatus().Live();

    public override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button == m_ReadyButton) GetReady();
        else if (button.Name.Contains("Map&Mode")) ShowRules();
        else return false;
        return true;
    }

    /// <summary>What he chose here is his from now on.</summary>
    public override void Shutdown()
    {
        base.Shutdown();
        ClientPlayFabManager.UserData?.Save();
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        FindGameObject(out m_AvatarTemplate, "AvatarTemplate", setActive: false);
        ShowPlatform();
        CoroutineManager.DelayRealtime(c_LongestCurtain, OpenCurtain);
        FindComponent(out m_InformationText, "InformationText");
        FindComponent(out m_ReadyInfosText, "ReadyInfosText");
        FindComponent(out m_ReadyButton, "ReadyButton");
        // Pressed before the player has a seat, it would say nothing to the host.
        m_ReadyButton.Interactable = false;
        AddQuickInventory();
        if (FindComponent<Text>(out var map, "Map&ModeText") && ServerNetworker.Instance.Live() is { } match)
            map.Value = Localization.Join("{0}\n{1}", Localization.GetLocalizedText($"Map{match.Map}"), Localization.GetLocalizedText(match.ArenaGameMode.ToString()));
        // A server's room has no name that anybody could type.
        if (!MatchmakingData.IsPrivateGame || MatchmakingData.IsPrivateGameDedicatedServer || !FindComponent<Text>(out var code, "RoomCodeText", setActive: true)) return;
        code.Value = Localization.GetLocalizedText("RoomCode:", MatchmakingData.RoomName?.Split('@')[0]);
    }

    protected override void FrontUpdate()
    {
        base.FrontUpdate();
        if (WaitingRoom.Instance.Live() is not { InNetworkPipeline: true } room || Own is not { } own) return;
        var seats = NetworkPlayerStatus.GetAllNetworkPlayerStatus();
        ShowWhoLeaves(seats);
        foreach (var (seat, avatar) in m_SetupAvatarRenderers) avatar.Root!.Find("ReadyMark")?.SetActive(seat.IsReady);
        string ready = Localization.GetLocalizedText("Play_Ready");
        m_InformationText.Value = MatchmakingData.IsPrivateGame && !room.Starting ? ready : $"{ready} {room.CountDownTime}";
        m_ReadyInfosText.Value = Localization.GetLocalizedText("WaitingRoom.Ready", seats.Count(static seat => seat.IsReady), Math.Max(WaitingRoom.WaitingPlayerCount, seats.Length));
        m_ReadyButton.Interactable = own.IsFilled && !own.IsReady && own != m_ReadySeat;
        if (own.IsFilled) ShowChoice(own);
    }

    /// <summary>They stand on it together, above the arena.</summary>
    void ShowPlatform()
    {
        if (Root!.Find("WorldPlatform") is not { } place || PawBrawlRessourcesHelper.LoadPlaformMeshPrefab(c_PlatformNamePath) is not { } platform) return;
        CameraManager.SwapCamera(ECameraType.WaitingRoom, cut: true);
        place.GetOrAdd<ScreenUIToWorld>().CreateGameObject(platform, addDissolveEffect: false);
    }

    /// <summary>Own team; alone, oneself. False as long as it is not known what the player here brings.</summary>
    public bool TryShow(NetworkPlayerStatus seat)
    {
        if (Root == null || Own is not { IsFilled: true } own || seat.Team != own.Team) return false;
        if (m_SetupAvatarRenderers.ContainsKey(seat)) return true;
        var panel = m_AvatarTemplate.Copy(m_AvatarTemplate.Parent);
        panel.SetActive(true);
        // Who comes stands where his panel is from the first frame on.
        Root.Get<Area>().Live()?.LayoutNow();
        var avatar = m_SetupAvatarRenderers[seat] = AddTQComponent<TeamSetupAvatarRenderer>();
        avatar.HasPedestal = false;
        if (seat == own) avatar.BeforeDissolveEffectEvt += () => CoroutineManager.Delay(c_UntilSeen, OpenCurtain);
        avatar.SetRoot(panel);
        avatar.HideRank();
        avatar.SetPlayerStatus(seat);
        return true;
    }

    void OpenCurtain()
    {
        if (Root.Live()?.Find(c_Curtain) is { Active: true } curtain) AnimActivator.PlayAnimations(curtain, c_OpenCurtain);
    }

    void ShowWhoLeaves(NetworkPlayerStatus[] seats)
    {
        foreach (var gone in m_SetupAvatarRenderers.Keys.Except(seats).ToArray())
        {
            if (!m_SetupAvatarRenderers.Remove(gone, out var avatar)) continue;
            avatar.PlayDisconnectAnimation(() => RemoveTQComponent(avatar));
        }
    }

    void AddQuickInventory()
    {
        if (!FindGameObject(out var area, "QuickInventoryTabsArea")) return;
        m_ChosenName = Root!.Find("ChosenName")?.Get<Text>();
        m_QuickInventoryTabsRenderer = AddStateRenderer<TabsRenderer>(area);
        m_QuickInventoryTabsRenderer.RegisterTabs(panel => panel.Name.Contains("Weapon")
            ? m_WeaponRenderer = m_QuickInventoryTabsRenderer.AddContent<WeaponTabsContentRenderer>(panel)
            : m_UltimateRenderer = m_QuickInventoryTabsRenderer.AddContent<UltimateTabsContentRenderer>(panel));
    }

    /// <summary>What the match knows of it, once that is known and whenever it changes.</summary>
    void ShowChoice(NetworkPlayerStatus own)
    {
        if (m_ChosenName.Live() is { } name && m_QuickInventoryTabsRenderer?.CurrentSelectedTab is EquipmentTabsContentRenderer { Chosen: { } chosen })
            name.Value = CatalogItemManager.Current?.GetItemByFriendlyID(chosen)?.ItemName?.GetLocalizedText() ?? "";
        var known = (Weapon: FriendlyID.Get(own.Weapon), Ultimate: FriendlyID.Get(own.Ultimate), own.IsReady, HasCatalog: CatalogItemManager.Current != null);
        if (known == m_Known) return;
        if (m_Known is not { } before || before.HasCatalog != known.HasCatalog)
        {
            m_WeaponRenderer?.Init(Owned(EItemContentType.RangedWeapon, known.Weapon), known.Weapon);
            m_UltimateRenderer?.Init(Owned(EItemContentType.Ultimate, known.Ultimate), known.Ultimate);
        }
        else
        {
            if (before.Weapon != known.Weapon) m_WeaponRenderer?.Choose(known.Weapon);
            if (before.Ultimate != known.Ultimate) m_UltimateRenderer?.Choose(known.Ultimate);
        }
        m_Known = known;
        m_WeaponRenderer?.SetInteractableCards(!known.IsReady);
        m_UltimateRenderer?.SetInteractableCards(!known.IsReady);
    }

    /// <summary>In a quick start everything is there to be tried.</summary>
    static IEnumerable<FriendlyID> Owned(EItemContentType type, FriendlyID? chosen)
    {
        if (CatalogItemManager.Current is not { } catalog) return chosen != null ? [chosen] : [];
        return catalog.GetItemsByType(type).Select(static item => item.FriendlyID).OfType<FriendlyID>()
            .Where(id => id == chosen || PBPlayFast.Instance.Live() != null || ClientPlayFabManager.InventoryItemManager?.HasItemByFriendlyID(id) == true);
    }

    void GetReady()
    {
        if (Own is not { } own || own == m_ReadySeat) return;
        m_ReadySeat = own;
        WaitingRoom.Instance.Live()?.RPC_SwitchReady(PawBrawlRunner.Runner!.LocalPlayer);
        AnimActivator.PlayAnimations(Root, "FadeOut");
    }

    static void ShowRules()
    {
        if (GameRules.Current != null) Main.PopUpInfo("", title: Localization.GetLocalizedText("Ui_RulesTitle"), popupVariant: "PawBrawl/GameRulesPopup");
        else TQLog.Warning("GameRules are not ready for detail popup");
    }
}
