using PawBrawl.App.Boot;
using PawBrawl.App.Cameras;
using PawBrawl.App.Panels;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Photos;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Tools;
using PawBrawl.Online.Loadouts;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Session;
using PawBrawl.UI.Motion;

namespace PawBrawl.Match.Screens;

/// <summary>What a player sees of the waiting room: who has come, how long it takes, and what he brings.</summary>
public sealed class WaitingRoomScreen : StateRenderer
{
    const string c_PlatformNamePath = "WaitingRoomPlatformMesh";

    static readonly EVoduzWeapon[] s_Weapons = [EVoduzWeapon.Hammer, EVoduzWeapon.TennisBall, EVoduzWeapon.BasketBall, EVoduzWeapon.Boomrang, EVoduzWeapon.RubberArrows];

    readonly Dictionary<NetworkPlayerStatus, TeamSetupAvatarRenderer> m_SetupAvatarRenderers = [];
    readonly List<(Button Button, string Id)> m_Choices = [];
    SceneObject m_AvatarTemplate = null!, m_ChoiceTemplate = null!;
    Text m_InformationText = null!, m_ReadyInfosText = null!;
    Button m_ReadyButton = null!;

    static NetworkPlayerStatus? Own => NetworkPlayerStatus.GetLocalNetworkPlayerStatus().Live();

    public override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button == m_ReadyButton) GetReady();
        else if (button.Name.Contains("Map&Mode")) ShowRules();
        else if (m_Choices.Find(choice => choice.Button == button).Id is { } id) Choose(id);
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
        FindGameObject(out m_ChoiceTemplate, "ChoiceTemplate", setActive: false);
        ShowPlatform();
        FindComponent(out m_InformationText, "InformationText");
        FindComponent(out m_ReadyInfosText, "ReadyInfosText");
        FindComponent(out m_ReadyButton, "ReadyButton");
        AddChoices("Weapons", s_Weapons.Select(static weapon => weapon.ToString()));
        AddChoices("Ultimates", Enum.GetValues<EUltimate>().Where(static u => u is > EUltimate.None and < EUltimate.Count).Select(static u => u.ToString()));
        if (FindComponent<Text>(out var map, "Map&ModeText") && ServerNetworker.Instance.Live() is { } match)
            map.Value = $"{Localization.GetLocalizedText($"Map{match.Map}")}\n{Localization.GetLocalizedText(match.ArenaGameMode.ToString())}";
        if (!MatchmakingData.IsPrivateGame || !FindComponent<Text>(out var code, "RoomCodeText", setActive: true)) return;
        code.Value = string.Format(Localization.GetLocalizedText("WaitingRoom.RoomCode"), MatchmakingData.RoomName?.Split('@')[0]);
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
        m_ReadyInfosText.Value = string.Format(Localization.GetLocalizedText("WaitingRoom.Ready"), seats.Count(static seat => seat.IsReady), Math.Max(WaitingRoom.WaitingPlayerCount, seats.Length));
        m_ReadyButton.Interactable = own.IsFilled && !own.IsReady;
        foreach (var (button, id) in m_Choices)
        {
            bool isPicked = id == own.Weapon || id == own.Ultimate;
            button.Object.SetActive(isPicked || Owns(id));
            button.Interactable = !own.IsReady;
            button.Object.Find("Picked")?.SetActive(isPicked);
        }
    }

    /// <summary>They stand on it together, above the arena.</summary>
    void ShowPlatform()
    {
        if (Root!.Find("WorldPlatform") is not { } place || PawBrawlRessourcesHelper.LoadPlaformMeshPrefab(c_PlatformNamePath) is not { } platform) return;
        CameraManager.SwapCamera(ECameraType.WaitingRoom, cut: true);
        place.GetOrAdd<ScreenUIToWorld>().CreateGameObject(platform, addDissolveEffect: false);
    }

    /// <summary>In a quick start everything is there to be tried.</summary>
    static bool Owns(string id) => PBPlayFast.Instance.Live() != null || ClientPlayFabManager.InventoryItemManager?.HasItemByFriendlyID(id) == true;

    /// <summary>Own team; alone, oneself. False as long as it is not known what the player here brings.</summary>
    public bool TryShow(NetworkPlayerStatus seat)
    {
        if (Root == null || Own is not { IsFilled: true } own || seat.Team != own.Team) return false;
        if (m_SetupAvatarRenderers.ContainsKey(seat)) return true;
        var panel = m_AvatarTemplate.Copy(m_AvatarTemplate.Parent);
        panel.SetActive(true);
        var avatar = m_SetupAvatarRenderers[seat] = AddTQComponent<TeamSetupAvatarRenderer>();
        avatar.HasPedestal = false;
        avatar.SetRoot(panel);
        avatar.HideRank();
        avatar.SetPlayerStatus(seat);
        return true;
    }

    void ShowWhoLeaves(NetworkPlayerStatus[] seats)
    {
        foreach (var gone in m_SetupAvatarRenderers.Keys.Except(seats).ToArray())
        {
            if (!m_SetupAvatarRenderers.Remove(gone, out var avatar)) continue;
            avatar.PlayDisconnectAnimation(() => RemoveTQComponent(avatar));
        }
    }

    void AddChoices(string row, IEnumerable<string> ids)
    {
        if (!FindGameObject(out var place, row)) return;
        foreach (string id in ids)
        {
            var tile = m_ChoiceTemplate.Copy(place);
            tile.SetActive(true);
            if (FindComponent<Image>(out var picture, "Picture", root: tile)) picture.Sprite = MainLobbyHelper.GetInventoryItemSprite(id);
            m_Choices.Add((tile.Get<Button>()!, id));
            RegisterUICallback(tile, false);
        }
    }

    /// <summary>For this match and those to come.</summary>
    static void Choose(string id)
    {
        if (Own is not { } own) return;
        if (Enum.TryParse<EUltimate>(id, out _))
        {
            own.RPC_ChangeUltimate(id);
            if (PBPlayFast.Instance.Live() == null) FashionGameDataManager.Instance.SetCurrentVoduzUltimate(id);
        }
        else
        {
            own.RPC_ChangeWeapon(id);
            if (PBPlayFast.Instance.Live() == null) FashionGameDataManager.Instance.SetCurrentVoduzWeapon(id);
        }
        if (FmodAudioPlayer.IsInstanciated) FmodAudioPlayer.Instance.PlaySound(EFmodEvent.Menu_ButtonPress_Equip_Loadout);
    }

    void GetReady()
    {
        WaitingRoom.Instance.Live()?.RPC_SwitchReady(PawBrawlRunner.Runner!.LocalPlayer);
        AnimActivator.PlayAnimations(Root, "FadeOut");
    }

    static void ShowRules()
    {
        if (GameRules.Current != null) Main.PopUpInfo("", title: Localization.GetLocalizedText("Ui_RulesTitle"), popupVariant: "PawBrawl/GameRulesPopup");
        else TQLog.Warning("GameRules are not ready for detail popup");
    }
}
