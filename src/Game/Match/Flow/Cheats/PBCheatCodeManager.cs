using PawBrawl.App.Boot;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Input;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;

namespace PawBrawl;

/// <summary>All codes, by the scene they are for and their category. Scene None stands for every scene.</summary>
public static class PBCheatCodeManager
{
    const string c_CheatKey = "Ctrl";

    static readonly OrderedDictionary<EGameScene, OrderedDictionary<string, List<CheatCode>>> s_Codes = [];

    public static IEnumerable<EGameScene> Scenes => s_Codes.Keys;

    static bool s_HasAll;

    static EGameScene CurrentScene => GameManager.Instance.Live()?.GameScene ?? EGameScene.None;

    public static void AddCheatCode(EGameScene scene, string category, string name, Action<CheatCode, PlayerRef?> handler, EKey key = EKey.None, ENetworkRole? networkTarget = null, bool stateAuthorityOnly = false)
    {
        if (!s_Codes.TryGetValue(scene, out var categories)) s_Codes.Add(scene, categories = []);
        if (!categories.TryGetValue(category, out var codes)) categories.Add(category, codes = []);
        codes.Add(new(handler, name, key, networkTarget, stateAuthorityOnly));
    }

    /// <summary>Once in a run: the codes of every <see cref="ICheatCodes"/>. Whoever shows or runs codes calls it before.</summary>
    internal static void AddAll()
    {
        if (s_HasAll) return;
        s_HasAll = true;
        foreach (var type in typeof(ICheatCodes).Assembly.GetTypes())
            if (type.IsClass && type.IsAssignableTo(typeof(ICheatCodes))) ((ICheatCodes)Activator.CreateInstance(type)!).Add();
    }

    /// <param name="category">Empty for the whole scene.</param>
    /// <param name="name">Empty for the whole category.</param>
    public static void RemoveCheatCode(EGameScene scene, string category, string name)
    {
        if (!s_Codes.TryGetValue(scene, out var categories)) TQLog.Info($"No cheats found in scene: {scene}");
        else if (category.Length == 0) s_Codes.Remove(scene);
        else if (!categories.TryGetValue(category, out var codes)) TQLog.Info($"No cheats found in category: {scene}/{category}");
        else if (name.Length == 0) categories.Remove(category);
        else if (codes.Find(code => code.Name == name) is { } code) codes.Remove(code);
    }

    public static IReadOnlyList<CheatCode> GetCheatCodes(EGameScene scene, string category) => s_Codes.GetValueOrDefault(scene)?.GetValueOrDefault(category) ?? [];
    public static IEnumerable<string>? GetCategories(EGameScene scene) => s_Codes.GetValueOrDefault(scene)?.Keys;

    /// <summary>Of those for every scene, then of those for this one.</summary>
    /// <returns>Whether there is one of that name that may run here.</returns>
    public static bool TryExecuteCheatCode(string name, PlayerRef? player) => TryExecuteCheatCode(EGameScene.None, name, player) || TryExecuteCheatCode(CurrentScene, name, player);

    public static bool TryExecuteCheatCode(EGameScene scene, string name, PlayerRef? player)
    {
        if (CodesOf(scene).FirstOrDefault(code => code.Name == name && MayRunHere(code)) is not { } found) return false;
        ExecuteCheatCode(found, player);
        return true;
    }

    public static void ExecuteCheatCode(CheatCode code, PlayerRef? player)
    {
        TQLog.Info($"[CHEAT CODE] {code.Name}{(code.KeyboardKey != EKey.None ? $"  ({c_CheatKey}+{code.KeyboardKey})" : "")}");
        if (code.NetworkTarget != ENetworkRole.StateAuthority) code.OnCheatExecuted(code, player);
        else if (ServerNetworker.Instance.Live() is not { InNetworkPipeline: true } match) TQLog.Warning("There is no match to cheat in.");
        else if (match.HasStateAuthority) code.OnCheatExecuted(code, player);
        else match.RPC_CheatCode(code.Name);
    }

    /// <summary>To be called in each frame: does what is pressed.</summary>
    public static void UpdateKeyboardCheatCode()
    {
        if (!Main.CanCheatGame()) return;
        AddAll();
        PlayerRef? player = VoduzNetworker.IsMainPlayerSet ? new PlayerRef(VoduzNetworker.MainPlayer.GetPlayerRef()) : null;
        UpdateKeyboardCheatCode(EGameScene.None, player);
        UpdateKeyboardCheatCode(CurrentScene, player);
    }

    public static void UpdateKeyboardCheatCode(EGameScene scene, PlayerRef? player)
    {
        var keys = World.Get<InputDevices>();
        foreach (var code in CodesOf(scene).Where(code => code.KeyboardKey != EKey.None && keys.WentDown(code.KeyboardKey) && MayRunHere(code)).ToArray()) ExecuteCheatCode(code, player);
    }

    static IEnumerable<CheatCode> CodesOf(EGameScene scene) => s_Codes.GetValueOrDefault(scene)?.Values.SelectMany(static codes => codes) ?? [];
    static bool MayRunHere(CheatCode code) => !code.StateAuthorityOnly || ServerNetworker.Instance.Live() is { InNetworkPipeline: true, HasStateAuthority: true };
}
