using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Bots;
using PawBrawl.Match.Bots.Debuggers;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Hud;
using PawBrawl.Match.Hud.Buttons;
using PawBrawl.Match.Looks;
using PawBrawl.Match.Skills.Pickups;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;

namespace PawBrawl;

/// <summary>The game's codes. Each is registered with its key and the place where it runs.</summary>
public static partial class PBCheatCodes
{
    const ENetworkRole c_Host = ENetworkRole.StateAuthority;
    const string c_Spray = "SprayRidazov";

    static bool s_IsInitialized;

    /// <summary>Once in a run; whoever shows or runs codes calls it before.</summary>
    public static void Init()
    {
        if (s_IsInitialized) return;
        s_IsInitialized = true;
        PBCheatCodeManager.AddCheatCode(EGameScene.None, "Graphics", "Refresh masks", static (_, _) => RefreshMasks(), EKey.M);
        PBCheatCodeManager.AddCheatCode(EGameScene.None, "Errors", "Throw Exception", static (_, _) => throw new InvalidOperationException("Test exception; please ignore"));

        AddLocal("Common", "Quit", EKey.Escape, static () => PawBrawlGameUI.Instance.Live()?.StopCurrentGame());
        Add("Time", "End Game", EKey.None, static () => NetworkTimer.JumpTimeForward(int.MaxValue));
        Add("Time", "Jump +30", EKey.T, static () => NetworkTimer.JumpTimeForward(30));
        AddForPlayer("Crystal", "ADD Score", EKey.F2, AddScore);
        AddChecked("Characters", "Group all", EKey.G, GroupAll);
        AddChecked("Characters", "One punch man", EKey.O, OnePunchMan);
        AddChecked("Characters", "Crystal short stock", EKey.Q, static () => CrystalBaseNetworker.Instances.ForEach(static deposit => deposit.OneCrystalCapacity()));
        AddChecked("Characters", "Collect Crystals", EKey.F1, CollectCrystals);
        AddChecked("Characters", "SuperSpeed", EKey.Y, SuperSpeed);
        AddForPlayer("Characters", "Kill player", EKey.K, static player => player.ForceKill());
        AddForPlayer("Characters", "Invincible", EKey.I, static player => player.Life = player.LifeMax = c_InvincibleLife);
        AddForPlayer("Characters", "Ghost Team", EKey.P, static player => player.ChangeTeam(Match.Rules.EPawBrawlTeam.None));
        AddChecked("Buddies", "All the same buddies", EKey.B, ShareBuddies);
        AddForPlayer("Skill", "Launch Ultimate", EKey.S, LaunchUltimate);
        AddChecked("Skill", "Recharge Ultimate", EKey.F, static () => Everybody(static avatar => avatar.FillUtimate()));
        AddForPlayer("Skill", "Change Ultimate", EKey.H, ChangeUltimate);
        AddForPlayer("Skill", "Change Weapon", EKey.U, ChangeWeapon);
        AddForPlayer("Skill", "Spawn dummy target", EKey.DownArrow, SpawnDummy);
        AddChecked("Skill", "StunAllUnits", EKey.UpArrow, StunAllUnits);
        AddForPlayer("Skill", "Change Weapon", EKey.J, ChangeWeapon);
        Add("Input", "ModeLockTargetOnRelease", EKey.RightArrow, static () => VoduzAction.ModeLockTargetOnRelease = !VoduzAction.ModeLockTargetOnRelease);
        Add("Gameplay", "RefreshPickups", EKey.Comma, static () => PickupManager.NewPickupCycle(forceInstantRefresh: true));
        Add("Gameplay", "ReplaceAsBot", EKey.Slash, static () => MainPlayer.Live()?.ReplaceAsBot());
        AddLocal("Gameplay", "SetBotsDifficulty: Easy", EKey.None, static () => SetBotsDifficulty(0));
        AddLocal("Gameplay", "SetBotsDifficulty: Medium", EKey.None, static () => SetBotsDifficulty(0.5f));
        AddLocal("Gameplay", "SetBotsDifficulty: Hard", EKey.None, static () => SetBotsDifficulty(1));
        Add("Gameplay", "DrawSpray", EKey.D, static () => MainPlayer.Live()?.Get<SprayPainter>().Live()?.PaintASpray(c_Spray));
        AddLocal("Display", "BotMissionDisplay", EKey.A, static () => ShowBots(static tool => tool.DisplayMission()), stateAuthorityOnly: true);
        AddLocal("Display", "BotMissionParamsDisplay", EKey.Z, static () => ShowBots(static tool => tool.DisplayParameters()), stateAuthorityOnly: true);
    }

    /// <summary>Whether this program decides what happens in the match, or there is none.</summary>
    public static bool HasServerAuthority()
    {
        if (ServerNetworker.Instance.Live() is not { InNetworkPipeline: true, HasStateAuthority: false }) return true;
        TQLog.Info("You don't have permission to cheat");
        return false;
    }

    public static CrystalBaseNetworker? GetAvailableCrystal() => CrystalBaseNetworker.Instances.Find(static deposit => deposit.Capacity > 0);

    /// <param name="difficulty">From 0 to 1.</param>
    public static void SetBotsDifficulty(float difficulty)
    {
        if (!HasServerAuthority()) return;
        foreach (var bot in VoduzBotBaseApp.Instances)
            if (bot.BotBlackboard.VoduzNetworker.Live() is { Runner.IsRunning: true }) bot.BotBlackboard.BotDifficulty = difficulty;
    }

    /// <summary>Everything that is cut at an edge is drawn anew.</summary>
    static void RefreshMasks()
    {
        foreach (var mask in World.Scenes.Roots().SelectMany(static root => root.GetAll<Mask>()).ToArray())
        {
            mask.Object.SetActive(false);
            mask.Object.SetActive(true);
        }
    }

    static VoduzNetworker? MainPlayer => VoduzNetworker.IsMainPlayerSet ? VoduzNetworker.MainPlayer : null;

    static void Add(string category, string name, EKey key, Action run) => PBCheatCodeManager.AddCheatCode(EGameScene.PBPlay, category, name, (_, _) => run(), key, c_Host);

    static void AddLocal(string category, string name, EKey key, Action run, bool stateAuthorityOnly = false) =>
        PBCheatCodeManager.AddCheatCode(EGameScene.PBPlay, category, name, (_, _) => run(), key, stateAuthorityOnly: stateAuthorityOnly);

    static void AddChecked(string category, string name, EKey key, Action run) => Add(category, name, key, () =>
    {
        if (HasServerAuthority()) run();
    });

    /// <summary>For the avatar of the player who asked.</summary>
    static void AddForPlayer(string category, string name, EKey key, Action<VoduzNetworker> run) => PBCheatCodeManager.AddCheatCode(EGameScene.PBPlay, category, name, (_, asker) =>
    {
        if (HasServerAuthority() && VoduzNetworker.GetPlayerFromRef(asker).Live() is { } player) run(player);
    }, key, c_Host);

    static void ShowBots(Action<MissionDebugger> show)
    {
        if (VoduzBotBaseApp.Instances.Count == 0) TQLog.Info("No bot in scene, unable to display the bot tool");
        else if (HasServerAuthority() && MissionDebugger.Instance.Live() is { } tool) show(tool);
    }
}

sealed class GameCheatCodes : ICheatCodes
{
    public void Add() => PBCheatCodes.Init();
}
