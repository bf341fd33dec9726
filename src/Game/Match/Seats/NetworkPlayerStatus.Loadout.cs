using PawBrawl.App.Scenes;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Data.Skins;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Netplay;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Session;

namespace PawBrawl.Match.Seats;

/// <summary>What the player or bot of a seat brings. A player only says who he is; the host finds out what he owns.</summary>
public sealed partial class NetworkPlayerStatus
{
    /// <summary>Seconds after which a player who has not said who he is fights with what everybody has.</summary>
    const double c_LongestSilence = 10;

    PlayerTeamInfoValidator? m_PlayerTeamInfoValidator;
    bool m_HasSaidWho;

    /// <summary>What he may say in the match. On the host.</summary>
    public IReadOnlySet<string> CommsWheelItems { get; private set; } = new HashSet<string>();

    [Rpc(ENetworkRole.InputAuthority, ENetworkRole.StateAuthority)] public partial void RPC_ChangeUltimate(string newUltimate);
    [Rpc(ENetworkRole.InputAuthority, ENetworkRole.StateAuthority)] public partial void RPC_ChangeWeapon(string newWeapon);
    [Rpc(ENetworkRole.InputAuthority, ENetworkRole.StateAuthority)] public partial void RPC_ForceTeam(EPawBrawlTeam team);
    [Rpc(ENetworkRole.InputAuthority | ENetworkRole.StateAuthority, ENetworkRole.StateAuthority)] public partial void RPC_Status(string playFabID, string entityID, string tarvoID);
    [Rpc(ENetworkRole.InputAuthority | ENetworkRole.StateAuthority, ENetworkRole.StateAuthority)]
    public partial void RPC_Status_Debug(string unit1, string skin1, string unit2, string skin2, string unit3, string skin3, string ultimate, string weapon);

    /// <summary>For the host, once it knows who he is.</summary>
    public void SetPlayerStatus(MatchLoadout loadout)
    {
        SetPerson(loadout.PlayerName.Length > 0 ? loadout : loadout with { PlayerName = BotNameRSD.GetRandomBotName() });
        ((Buddy1, BuddySkin1), (Buddy2, BuddySkin2), (Buddy3, BuddySkin3)) = (BuddyAt(0), BuddyAt(1), BuddyAt(2));
        (Weapon, Ultimate) = (loadout.Weapon, loadout.Ultimate);
        CommsWheelItems = loadout.CommsWheelItems.ToHashSet();
        Team = GetTeam();
        SkinItemsData.Clear();
        foreach (var (part, piece) in loadout.Skin.SkinItems) SkinItemsData.Set(part, new SkinDataNetworked(piece).ToString());

        (string, string) BuddyAt(int place)
        {
            string id = loadout.Buddies[place].IDBuddy ?? "";
            return (id, loadout.Buddies[place].IDSkin is { Length: > 0 } skin ? skin : id);
        }
    }

    /// <summary>Who he is, apart from what he fights with.</summary>
    void SetPerson(MatchLoadout loadout) =>
        (PlayerName, BattleCount, Rating, CurrentNameCardID, Level) = (loadout.PlayerName, loadout.BattleCount, loadout.Rating, loadout.NameCard, loadout.Level);

    /// <summary>As soon as the services have signed the player in.</summary>
    protected override void UpdateInput()
    {
        base.UpdateInput();
        if (!IsBot && !m_HasSaidWho) SendLocalPlayerData();
    }

    protected override void SpawnedRemote()
    {
        base.SpawnedRemote();
        if (PBPlayFast.Instance.Live() is { SkipReady: true }) IsReady = true;
        if (IsBot) SetBotStatus();
        // His ticket has told already, whatever he says himself or does not say.
        else if (Runner!.GetPlayerUserId(Player) is { } userId) Identify(userId);
    }

    /// <summary>Whatever keeps him from telling, the others do not wait for it.</summary>
    protected override void UpdateRemote()
    {
        base.UpdateRemote();
        if (!IsFilled && SkinItemsData.Count == 0 && GetLifeTime() > c_LongestSilence) SetPlayerStatus(new());
    }

    void SendLocalPlayerData()
    {
        if (!ServerNetworker.IsProduction && PBPlayFast.Instance.Live() is { } quick)
        {
            var set = quick.Player;
            if (set.ForceTeam != EPawBrawlTeam.None) RPC_ForceTeam(set.ForceTeam);
            RPC_Status_Debug(set.Buddy1.ToString(), set.BuddySkin1, set.Buddy2.ToString(), set.BuddySkin2, set.Buddy3.ToString(), set.BuddySkin3, set.Ultimate.ToString(), set.Weapon.ToString());
        }
        else if (ClientPlayFabManager.IsLogged) RPC_Status(ClientPlayFabManager.PlayFabId, ClientPlayFabManager.EntityId, ClientPlayFabManager.ReadOnlyUserData?.TarvoUserID ?? "");
        // A scene that was started by itself has no sign-in to wait for.
        else if (BaseSceneManager.StandaloneScene && HasStateAuthority) SetPlayerStatus(new());
        else return;
        m_HasSaidWho = true;
    }

    /// <summary>For the player at the host itself, who has nobody to deceive. Whoever came with a ticket is known already.</summary>
    void ReceiveStatus(string playFabID, string entityID, string tarvoID, RpcInfo info)
    {
        if (m_PlayerTeamInfoValidator != null) return;
        if (playFabID.Length == 0 || entityID.Length == 0) TQLog.Error("playFabID and entityID can't be null or empty");
        else if (info.Source != Runner!.LocalPlayer && Runner.GetPlayerUserId(info.Source) != playFabID) TQLog.Error($"Player {info.Source} is not who he says.");
        else
        {
            (EntityID, TarvoID) = (entityID, tarvoID);
            Identify(playFabID);
        }
    }

    /// <summary>Who he is counts at once, for his pay; the services may take longer to tell his side and what he brings.</summary>
    void Identify(string playFabID)
    {
        PlayFabID = playFabID;
        // Should the services not know him any more, he still belongs to the side on which he was matched.
        EntityID = MatchmakingData.FindEntity(playFabID) ?? EntityID;
        m_PlayerTeamInfoValidator = new PlayerTeamInfoValidator(playFabID, checkInventory: true);
        _ = Validate(m_PlayerTeamInfoValidator);
    }

    async Task Validate(PlayerTeamInfoValidator validator)
    {
        var loadout = await validator.RetrieveValidatedData();
        if (!InNetworkPipeline) return;
        if (validator.EntityId is { } entityId) (EntityID, TarvoID) = (entityId, validator.AccountId);
        // A match server knows nobody's; a player who hosts knows his own from the lobby.
        if (PawBrawlGameManager.UserLevelCacheDic.TryGetValue(PlayFabID, out int level)) loadout = loadout with { Level = level };
        if (VoduzNetworker is not { } avatar)
        {
            SetPlayerStatus(WaitingRoom.Instance.Live()?.Keep(PlayFabID, loadout) ?? loadout);
            // His line has broken since: he has nothing left to pick, and nobody waits for him.
            if (WaitingRoom.Instance.Live()?.HasPicked(PlayFabID) == true) IsReady = true;
        }
        else if (loadout.PlayerName.Length > 0)
        {
            // Too late for what he brings: he fights with what everybody has, but under his own name.
            SetPerson(loadout);
            avatar.UnitName = PlayerName;
        }
    }

    /// <summary>Only to what he may use.</summary>
    void ReceiveChangeUltimate(string newUltimate)
    {
        if (MayChoose && Enum.IsDefined(typeof(EUltimate), newUltimate)) Ultimate = m_PlayerTeamInfoValidator?.ValidateUltimate(newUltimate) ?? newUltimate;
    }

    void ReceiveChangeWeapon(string newWeapon)
    {
        if (MayChoose && Enum.IsDefined(typeof(EVoduzWeapon), newWeapon)) Weapon = m_PlayerTeamInfoValidator?.ValidateWeapon(newWeapon) ?? newWeapon;
    }

    static bool GameHasStarted => GameplayEventsManager.Instance is { IsGameStarted: true };

    /// <summary>Until he is ready, and never again after that: others have picked theirs against it.</summary>
    bool MayChoose => IsFilled && !IsReady && WaitingRoom.Instance is { GameStarted: false } room && !room.HasPicked(PlayFabID);

    void ReceiveForceTeam(EPawBrawlTeam team)
    {
        if (ServerNetworker.AllowsTricks && VoduzNetworker == null) Team = team;
    }

    void ReceiveStatus_Debug(string unit1, string skin1, string unit2, string skin2, string unit3, string skin3, string ultimate, string weapon)
    {
        if (GameHasStarted) return;
        // Nobody waits for one who will not say anything else.
        if (!ServerNetworker.AllowsTricks && m_PlayerTeamInfoValidator == null && !IsFilled) SetPlayerStatus(new());
        if (ServerNetworker.AllowsTricks) SetPlayerStatus(new() { Buddies = [new(unit1, skin1), new(unit2, skin2), new(unit3, skin3)], Ultimate = ultimate, Weapon = weapon, Level = 1 });
    }
}
