using System.Numerics;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Fighters.Buddies;
using PawBrawl.Match.Fighters.States;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Sparring;

/// <summary>A fight without rules: a session and whoever is put into it. For trying out, tests and measurements.</summary>
public sealed class SparringMatch
{
    public const string c_Hammer = "Hammer";

    /// <summary>For programs that do not set up the whole game.</summary>
    public const string c_Sheets = "RapidSheetData/RSD_PawBrawl";

    static readonly EBundle[] s_Packages = [EBundle.Common, EBundle.PawBrawl, EBundle.Characters, EBundle.Buddies, EBundle.Weapons];

    int m_Bots, m_Avatars;

    SparringMatch(NetworkRunner runner) => Runner = runner;

    public NetworkRunner Runner { get; }

    /// <summary>Loads what fighters are made of, then starts or joins the session. None when that fails.</summary>
    public static async Task<SparringMatch?> Start(StartArguments arguments)
    {
        if (!await LoadPackages()) return null;
        BotNameRSD.Init();
        var runner = new SceneObject("Runner").Add<NetworkRunner>();
        var result = await runner.StartGame(arguments);
        if (!result.Ok)
        {
            TQLog.Error($"The session '{arguments.SessionName}' did not start: {result.Reason}");
            return null;
        }
        if (runner.IsServer)
        {
            PawBrawlNetworkerHelper.SpawnFXNetworker(runner);
            PawBrawlNetworkerHelper.SpawnSkillNetworker(runner);
            runner.PlayerLeft += static (_, player) => VoduzNetworker.GetPlayerFromRef(player).Live()?.RPC_PlayerDisconnected();
        }
        return new SparringMatch(runner);
    }

    /// <summary>What all fighters are made of, and more where wanted.</summary>
    public static Task<bool> LoadPackages(params EBundle[] more)
    {
        var loaded = new TaskCompletionSource<bool>();
        AssetLoader.LoadAssetPackageAsync(loaded.SetResult, false, [.. s_Packages, .. more]);
        return loaded.Task;
    }

    /// <summary>An avatar that fights by itself once its player has left.</summary>
    public VoduzNetworker AddPlayer(PlayerRef player, EPawBrawlTeam team, Vector3 position, string weapon = c_Hammer)
    {
        var avatar = AddAvatar(player, EPBControllerPilot.InputPlayer, team, position, weapon);
        avatar.OnPlayerDisconnected += () => avatar.Object.GetOrAdd<SparringPartner>();
        return avatar;
    }

    /// <summary>An avatar that fights by itself.</summary>
    public VoduzNetworker AddPartner(EPawBrawlTeam team, Vector3 position, string weapon = c_Hammer)
    {
        var avatar = AddAvatar(new PlayerRef(PlayerRef.c_FirstBot + m_Bots++), EPBControllerPilot.InputBot, team, position, weapon);
        avatar.Object.Add<SparringPartner>();
        return avatar;
    }

    /// <summary>Another buddy than those an avatar can call. It has arrived already.</summary>
    public BuddyNetworker AddBuddy(EBuddy species, VoduzNetworker master, Vector3 position)
    {
        string id = species.ToString();
        var buddy = BuddyNetworker.GenerateBuddyPawBrawl(master, PawBrawlRessourcesHelper.LoadBuddy(species)!, position,
            b => (b.BuddyData, b.UnitSlot, b.BuddyId, b.HordeCount) = (new PBBuddyData(FriendlyID.Get(id)), EUnitType.Buddy1, id, 1));
        buddy.IsEntrySkillState = false;
        buddy.FighterStateMachine!.ChangeState(EFighterState.Fighting);
        return buddy;
    }

    VoduzNetworker AddAvatar(PlayerRef player, EPBControllerPilot pilot, EPawBrawlTeam team, Vector3 position, string weapon) =>
        Runner.Spawn(PawBrawlRessourcesHelper.LoadVoduz<SceneObject>("VoduzPB")!, position, Angles.Facing(-position), player, (_, o) =>
        {
            var avatar = o.Get<VoduzNetworker>()!;
            (avatar.ControllerPilot, avatar.PlayerNumber, avatar.Team, avatar.Weapon) = (pilot, ++m_Avatars, team, weapon);
        }).Get<VoduzNetworker>()!;
}
