using System.Reflection;
using System.Text.RegularExpressions;
using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Programs;

namespace PawBrawl.Game.Tests.Checks;

/// <summary>Nothing that happens is silent, and no sound waits for something that never happens, unless it says here why.</summary>
public sealed partial class SoundUseTests
{
    const byte c_LoadField = 0x7E, c_LoadText = 0x72;
    const string c_Skills = "PawBrawl/SkillSystem/Components";

    /// <summary>What a species says when it falls and when it is called back is put together from its name.</summary>
    static readonly string[] s_Deeds = ["Knockout", "Recall"];

    static readonly (string Sounds, string Reason)[] s_Unheard =
    [
        ("PawBrawlOld_.*", "the older set of an arena, which designers may still choose in content files"),
        ("PawBrawl_Announcement_AllyReconnected", "a bot keeps the place of who has left, to the end of the match"),
        ("PawBrawl_Announcement_Baller|PawBrawl_Announcement_Warning", "words for calls that no rule set has"),
        ("PawBrawl_Ultimate_CounterStrike_ShineReady", "the counter strikes as soon as it is charged"),
        ("PawBrawl_General_RockCrumble", "no land has rocks that fall"),
    ];

    static readonly (string Skills, string Reason)[] s_Silent =
    [
        ("Spells/HammerDamageReduction", "the blow that it comes with is heard"),
        ("Projectiles/BasketBall", "its throw and its landing are heard"),
        ("Projectiles/DuzodDash|Spells/(DuzodClaw|DuzodAllyShield|EntrySkillRavozu|EntrySkillRidazov)", "the entry skill that it belongs to is heard"),
        ("(Projectiles|Spells)/MeateorCreator.*Crystal|Spells/CounterStrikeNearDamage", "it comes with a louder one, in the same moment"),
        ("SpecialUnits/PunchingBall", "the blows on it are heard"),
        ("PassiveEffects/(Pickup.*Boost|Shield|SpeedBoost|Invulnerable|SpawnInvulnerability)", "what gives it is heard"),
    ];

    static string Content => ProgramOptions.FindContent();

    [Fact]
    public void Every_sound_is_played_by_something()
    {
        var used = NamedInCode().Concat(NamedInContent()).Concat(Enum.GetNames<EBuddy>().SelectMany(static species => s_Deeds.Select(deed => $"PawBrawl_Buddy_{species}_{deed}")));
        Assert.Empty(Compare(EFmodEvent.All.Except(used), s_Unheard));
    }

    [Fact]
    public void Whatever_a_skill_shows_can_be_heard()
    {
        string folder = Path.Combine(Content, c_Skills);
        var silent = Directory.EnumerateFiles(folder, "*.xml", SearchOption.AllDirectories).Where(static file => File.ReadAllText(file) is var text && Look().IsMatch(text) && !text.Contains("sfx=", StringComparison.OrdinalIgnoreCase))
            .Select(file => Path.GetRelativePath(folder, file)[..^4].Replace('\\', '/')).Where(static skill => !skill.StartsWith("FX/"));
        Assert.Empty(Compare(silent, s_Silent));
    }

    /// <summary>Those without a reason, and reasons for nothing.</summary>
    static IEnumerable<string> Compare(IEnumerable<string> found, (string Names, string Reason)[] reasons)
    {
        var rows = reasons.ToDictionary(static row => new Regex($"^({row.Names})$"), static row => row.Reason);
        var names = found.ToArray();
        return names.Where(name => !rows.Keys.Any(row => row.IsMatch(name))).Concat(rows.Where(row => !names.Any(row.Key.IsMatch)).Select(static row => $"needs no reason: {row.Value}"));
    }

    static HashSet<string> NamedInContent() =>
        [.. Directory.EnumerateFiles(Content, "*.*", SearchOption.AllDirectories).Where(static file => !file.Contains("Sounds") && Path.GetFileName(file) != "SoundVolume.csv").SelectMany(static file => Words().Matches(File.ReadAllText(file))).Select(static word => word.Value)];

    /// <summary>Reads what the game's methods load: the fields of the table, and texts such as their names.</summary>
    static HashSet<string> NamedInCode()
    {
        const BindingFlags all = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance | BindingFlags.DeclaredOnly;
        var game = typeof(EFmodEvent).Module;
        var fields = typeof(EFmodEvent).GetFields(BindingFlags.Public | BindingFlags.Static).ToDictionary(static field => field.MetadataToken, static field => field.Name);
        var names = new HashSet<string>();
        foreach (var type in game.GetTypes().Where(static type => type != typeof(EFmodEvent)))
            foreach (var method in type.GetMethods(all).Concat<MethodBase>(type.GetConstructors(all)))
            {
                byte[] code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
                for (int i = 0; i + 4 < code.Length; i++)
                {
                    if (code[i] is not (c_LoadField or c_LoadText)) continue;
                    int token = BitConverter.ToInt32(code, i + 1);
                    if (code[i] == c_LoadField && fields.TryGetValue(token, out string? field)) names.Add(field);
                    else if (code[i] == c_LoadText && token >> 24 == 0x70) names.Add(TextAt(game, token));
                }
            }
        return names;
    }

    static string TextAt(Module module, int token)
    {
        try { return module.ResolveString(token); }
        catch (ArgumentException) { return ""; } // part of a number that looks like it
    }

    [GeneratedRegex("[A-Za-z0-9_]+")] private static partial Regex Words();
    [GeneratedRegex("fx=\"(?!NoEffect|None)|<MeshRenderer|name=\"(Look|End)\"|onTarget")] private static partial Regex Look();
}
