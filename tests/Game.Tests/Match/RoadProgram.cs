using System.Collections.Concurrent;
using System.Numerics;
using System.Reflection;
using PawBrawl.App.Flow;
using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Programs;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Bots;
using PawBrawl.Match.Control;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Skills.Pickups;
using PawBrawl.Match.Sparring;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;
using PawBrawl.Netplay.Sessions;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Game.Tests.Match;

/// <summary>A program that goes through a whole match, alone or with others.</summary>
public sealed class RoadProgram : IDisposable
{
    static readonly FieldInfo s_OnMapLoaded = typeof(PawBrawlGameManager).GetField(nameof(PawBrawlGameManager.OnMapLoaded), BindingFlags.NonPublic | BindingFlags.Static)!;

    readonly string m_Data = Directory.CreateTempSubdirectory("road").FullName;
    TestGame? m_Game;
    HostileCalls? m_Hostile;
    string? m_Coveted;
    bool m_TakesNoSeat;

    /// <param name="players">Who is waited for before bots take the seats that are left; 0 for a match against bots that waits for nobody.</param>
    /// <param name="open">A simulated line; none for a match alone.</param>
    public void Start(int mode, int team, int players, ConcurrentDictionary<string, string> sessions, Func<string, Action<string, byte[]>, Action<string, byte[]>>? open = null)
    {
        m_Game = new(new GameOptions { Headless = true, ContentFolder = ProgramOptions.FindContent(), DataFolder = m_Data, IsServer = mode == (int)EGameMode.Server });
        m_Game.AddContent();
        m_Game.Loop.Add(new InputDevices());
        m_Game.Loop.Add(new UserInterface());
        RSD.SetRSDPath(SparringMatch.c_Sheets);
        GameRules.ServerTable = []; // only the built-in ones, whatever the game's are just now
        Networking.Current.Directory = new LocalDirectory(sessions);
        if (open != null) Networking.Current.NewTransport = () => new SimulatedTransport(open, $"program {Guid.NewGuid()}");
        var packages = SparringMatch.LoadPackages(EBundle.UI);
        m_Game.Until(() => packages.IsCompleted);
        PBPlayFast.Prepare("LD02", team, players == 0 ? null : 2 * team - players, (EGameMode)mode);
        AssetLoader.LoadSceneAsync("PBPlay", loadMatchingPackage: false);
    }

    /// <summary>To be called before the first frame.</summary>
    public void SetBots(params PBPlayerSet[] bots) => PBPlayFast.Instance!.Bots = bots;

    public void CloseToStrangers() => MatchmakingData.Public = MatchmakingData.AddBotsForMissingPlayers = false;

    /// <summary>As on a server that was started for so many.</summary>
    public void Expect(int players) => MatchmakingData.PlayersFromSessionConfig = [.. Enumerable.Range(0, players).Select(player => $"{player}")];

    /// <summary>Files are read and put together in real time, of which a busy machine has little: the clock that all programs share waits for that.</summary>
    public void Frame()
    {
        double seconds = TestGame.c_Frame;
        do
        {
            if (m_TakesNoSeat) s_OnMapLoaded.SetValue(null, null);
            m_Game!.Loop.Frame(seconds);
            seconds = 0;
        }
        while (AssetLoader.ComputeProgression() >= 0);
    }

    public void Until(Func<bool> holds) => m_Game!.Until(holds, 60);

    public string Stage() => PBPlayAppState.Instance?.StateMachine?.TopStateReference?.ToString() ?? "";
    public int TimeLeft() => NetworkTimer.Instance!.Time;
    public string Rules() => GameRules.Current?.Name ?? "";
    public bool HasBegun() => PBPlayAppState.Instance is { IsGameStarted: true };
    public bool IsOver() => PBPlayAppState.Instance is { IsGameOver: true };

    /// <summary>What the player was told that the match paid.</summary>
    public string Reward() => EndGameRewardsManager.LastRewards?.Rewards is [{ } reward] ? $"{reward.Amount} {reward.FriendlyId}" : "";
    public void JumpTo(int secondsLeft) => NetworkTimer.JumpTimeForward(TimeLeft() - secondsLeft);
    public string Teams() => string.Join(' ', VoduzNetworker.Players.Select(p => p.Team).Order());
    public void KnockOut(int avatar) => VoduzNetworker.Players[avatar].ForceKill();
    public float Life(int avatar) => VoduzNetworker.Players[avatar].Life;
    public void Give(int avatar, int crystals) => VoduzNetworker.Players[avatar].AddCrystal(crystals, harvested: false, ignoreStats: false);
    public int OwnAvatar() => VoduzNetworker.Players.ToList().IndexOf(VoduzNetworker.MainPlayer);
    public int OwnCrystals() => VoduzNetworker.MainPlayer.CrystalCount;
    public string Scores() => string.Join(' ', VoduzNetworker.Players.Select(GlobalScoreManager.Instance!.GetScore));

    public bool Cheat(string code)
    {
        PBCheatCodes.Init();
        return PBCheatCodeManager.TryExecuteCheatCode(code, new PlayerRef(VoduzNetworker.MainPlayer.GetPlayerRef()));
    }

    /// <summary>Whatever a changed game may send.</summary>
    public int Rave(int calls)
    {
        m_Hostile ??= new(seed: 5);
        if (PawBrawlRunner.Runner is { IsRunning: true, Objects.Count: > 0 } runner) m_Hostile.MakeSome(runner, calls);
        return m_Hostile.Made;
    }

    /// <summary>A changed game that waits for nobody: it takes another weapon late, and runs, strikes and calls a buddy as soon as its avatar is there.</summary>
    public void Rush()
    {
        PlayerControls.Move = Vector2.UnitX;
        if (VoduzNetworker.IsMainPlayerSet)
        {
            var avatar = VoduzNetworker.MainPlayer;
            avatar.RPC_VoduzActionInput(EButtonInput.Main, EVoduzActionInput.Attack);
            avatar.RPC_BuddyInvokerInput(EUnitType.Buddy1, EBuddyInvokerInput.Invocation, avatar.Object.Position + Vector3.UnitX);
        }
        else if (NetworkPlayerStatus.GetLocalNetworkPlayerStatus() is { } seat)
        {
            // Whether he was ready or not, he is not for one of the two.
            seat.RPC_ChangeWeapon(m_Coveted ??= (seat.Weapon == nameof(EVoduzWeapon.Hammer) ? EVoduzWeapon.TennisBall : EVoduzWeapon.Hammer).ToString());
            GetReady();
            seat.RPC_ChangeWeapon(m_Coveted);
        }
    }

    /// <summary>A changed game that stays in the session and goes no further.</summary>
    public void Stay() => PBPlayAppState.Instance!.StateMachine!.TQActive = false;

    /// <summary>A changed game that takes no seat. To be called before it has its map.</summary>
    public void TakeNoSeat() => m_TakesNoSeat = true;

    /// <summary>On the host: players who kept the others waiting.</summary>
    public int Late() => NetworkPlayerStatus.GetAllNetworkPlayerStatus().Count(seat => seat.IsLate);

    /// <summary>On the host: the first buddy of somebody who has come with one, gone, and come with another.</summary>
    public string ComeAgain(string first, string then)
    {
        WaitingRoom.Instance!.Keep("eve", new() { PlayerName = "Eve", Buddies = [new(first)] });
        return WaitingRoom.Instance.Keep("eve", new() { PlayerName = "Eve", Buddies = [new(then)] }).Buddies[0].IDBuddy!;
    }

    public string Weapons() => string.Join(' ', NetworkPlayerStatus.GetAllNetworkPlayerStatus().Select(seat => seat.Weapon));

    /// <summary>On the host: where all avatars are, and what they have and have done.</summary>
    public string Field() => string.Join('\n', VoduzNetworker.Players.Select(p =>
        $"{p.Object.Position.X:0.0} {p.Object.Position.Z:0.0} {p.Life} {p.CrystalCount} {p.UltimateCharge} {p.CooldownController!.IsReady(EVoduzActionInput.Attack)} {p.FindBuddies()!.Count}"));

    /// <summary>As on a server whose matches pay.</summary>
    public void Pay() => ServerSettings.Prepare("LD02", team: 2, bots: true);

    public List<string> TakeErrors() => m_Game!.TakeErrors();

    public void StandStill() => UnitNetworker.StopAll();
    public void Walk(int avatar, float x, float z) => VoduzNetworker.Players[avatar].RPC_Teleport(new(x, 0, z));
    public void Break(int deposit) => CrystalBaseNetworker.Instances[deposit].DestroyMine();
    public void Mine(int deposit, int crystals) => CrystalBaseNetworker.Instances[deposit].CollectCrystal(crystals);
    public void Spill(int crystals) => PickupManager.CreateCrystalDrop(new(3, 0, 3), crystals);

    /// <summary>What lies on the places of a set.</summary>
    public string Pads(int set) =>
        string.Join(' ', ArenaItemDispatcher.CyclingSets[(EPickupSet)set].Select(d => d.CurrentItem is { } item ? item.Item.ToString() : "-"));

    /// <summary>All that can be mined or collected, and where it is.</summary>
    public string Ground() => string.Join('\n', CrystalBaseNetworker.Instances.Select(c => $"{c.Name} {c.Capacity} {c.IsCrystalDespawned} {c.Object.Position:0.0} {c.Object.LocalScale.X:0.00}").Order()
        .Concat(TQNetworker.GetInstances<ItemNetworker>().Select(i => $"{i.Item} {i.Object.Position:0.0}").Order()));

    public bool KnowsMatch() => ServerNetworker.Instance.Live() != null;

    /// <summary>The server has its map, or is as one that has not. It calls nobody.</summary>
    public void HaveMap(bool has) => ServerNetworker.Instance!.IsServerMapLoaded = has;

    public void GetReady() => WaitingRoom.Instance!.RPC_SwitchReady(PawBrawlRunner.Runner!.LocalPlayer);

    /// <returns>False when the button does not answer.</returns>
    public bool Press(string button)
    {
        if (World.Find(button)?.Get<Button>() is not { IsInteractable: true } found) return false;
        found.Click();
        return true;
    }

    public bool IsStarting() => WaitingRoom.Instance!.Starting;
    public int CountDown() => WaitingRoom.Instance!.CountDownTime;
    public int Players() => PawBrawlRunner.Runner?.ActivePlayers.Count ?? 0;
    public int Seats() => NetworkPlayerStatus.GetAllNetworkPlayerStatus().Count(seat => seat.IsFilled);

    /// <summary>Those who play, on the host.</summary>
    public int Bots() => VoduzBotBaseApp.Instances.Count;

    /// <summary>The player goes to the lobby.</summary>
    public void Leave() => PBPlayAppState.ExitGameScene();

    /// <summary>What the player was told last.</summary>
    public string Notice() => LobbyNotice.Text ?? "";
    public bool HasLeft() => World.Scenes.Get("PBPlay") == null;

    /// <summary>Where it stands, for a test that waits in vain.</summary>
    public string Report() => $"{World.Scenes.Active.Name}, {Stage()}\n  {string.Join("\n  ", m_Game!.Lines.TakeLast(12))}";

    /// <summary>What the screens after the match tell of the player at this program; -1 before that.</summary>
    public int CrystalsOfResults() => PBPlayDataManager.IsInstanciated ? PBPlayDataManager.Instance.GetMainPlayerData()?.VoduzStats.NbCrystal ?? -1 : -1;

    public void Dispose()
    {
        try { m_Game?.Dispose(); }
        finally { TestFolder.Delete(m_Data); }
    }
}
