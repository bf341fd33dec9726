using System.Collections;
using System.Globalization;
using NCalc;
using PawBrawl.Data.Sheets;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Sound;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;

namespace PawBrawl.Checks;

/// <summary>
/// All skills of the arena: that each that can be named is there, that amounts can be calculated, and that what the sheets
/// say of them is true.
/// </summary>
public sealed class SkillCheck : IContentCheck
{
    const string c_Skills = "PawBrawl/SkillSystem/Components/";

    SoundEngine m_Sounds = null!;

    public string Check(Assets assets, Action<ContentError> report)
    {
        int skills = 0;
        m_Sounds = SoundCheck.Read(assets, static _ => { });
        void CheckAll<TName, TAsset>(string folder) where TName : struct, Enum where TAsset : class
        {
            var names = Enum.GetNames<TName>().Except(["None", "NoEffect", "Count"]).ToDictionary(static name => name.Replace("__", "/"));
            foreach (string name in names.Keys)
            {
                if (Load<TAsset>(assets, $"{folder}/{name}") is not { } asset)
                {
                    if (!assets.Exists(typeof(TAsset), $"{c_Skills}{folder}/{name}")) Report($"{folder}/{name}", $"{typeof(TName).Name} names it, but it is not there");
                    continue;
                }
                skills++;
                foreach (var (mark, fault) in FaultsOf(asset is SceneObject template ? template.GetAll<TQBehaviour>(includeInactive: true) : asset)) Report($"{folder}/{name}", fault, mark);
            }
            foreach (var file in assets.Files.Where(f => f.Address.StartsWith($"{c_Skills}{folder}/")))
                if (!names.ContainsKey(file.Address[$"{c_Skills}{folder}/".Length..])) report(new ContentError(file.Name, 0, "", $"{typeof(TName).Name} does not name it"));
        }
        void Report(string skill, string text, string mark = "")
        {
            var file = assets.Files.FirstOrDefault(f => f.Address == c_Skills + skill);
            report(new ContentError($"{c_Skills}{skill}.xml", mark.Length > 0 && file != null ? LineOf(file, mark) : 0, "", text));
        }

        CheckAll<ESSAttack, SSAttack>("Attack");
        CheckAll<ESpell, SceneObject>("Spells");
        CheckAll<EProjectile, SceneObject>("Projectiles");
        CheckAll<EPassiveEffect, SSPassiveEffect>("PassiveEffects");
        CheckAll<EPickup, SceneObject>("Pickups");
        CheckAll<ESpecialUnit, SceneObject>("SpecialUnits");
        CheckAll<ENetworkVFX, SceneObject>("FX");
        foreach (var (skill, mark, fault) in Disagreements(new GameContent(assets, static _ => { }), assets)) Report(skill, fault, mark);
        return $"{skills} skills";
    }

    /// <summary>The first line with that text.</summary>
    static int LineOf(AssetFile file, string mark) => Array.FindIndex(file.ReadText().Split('\n'), line => line.Contains(mark)) + 1;

    static T? Load<T>(Assets assets, string skill) where T : class => assets.Find(typeof(T), c_Skills + skill, "") as T;

    /// <summary>What fighters reckon with stands in the sheet of the buddies too.</summary>
    static IEnumerable<(string Skill, string Mark, string Fault)> Disagreements(GameContent content, Assets assets)
    {
        foreach (var stats in content.Rows<BuddyStatsRSD>())
        {
            string name = $"Attack/Buddies/{stats.Buddy}Attack";
            if (Load<SSAttack>(assets, name) is not { } attack) continue;
            if (MathF.Abs(attack.Range - stats.AutoAttackRange) > 0.01f) yield return (name, "range=", $"its range {attack.Range} is {stats.AutoAttackRange} in BuddyStats");
            if (MathF.Abs(1 / attack.AttackRate - stats.FireRate) > 0.01f) yield return (name, "attackRate=", $"it comes every {1 / attack.AttackRate:0.###} s, in BuddyStats every {stats.FireRate} s");
            foreach (var (type, listed) in new[] { (EEffectProperty.Damage, stats.Damage), (EEffectProperty.ReduceCrystal, stats.HarvestValue) })
                if (attack.AmountOf(type) is { } amount && amount != listed.ToString(CultureInfo.InvariantCulture)) yield return (name, $"\"{type}\" value=\"{amount}\"", $"its {type} {amount} is {listed} in BuddyStats");
        }
    }

    /// <summary>Looks through all that a skill holds. The mark stands in the faulty line.</summary>
    IEnumerable<(string Mark, string Fault)> FaultsOf(object? value) => value switch
    {
        null or string => [],
        SSEffect effect => FaultsOf(effect).Concat(EndlessOf(effect.SFX)).Concat(FaultsWithin(effect)),
        SSApplyPassiveEffect { Duration: <= 0 } passive => [($"passiveEff=\"{passive.PassiveEff}\"", $"the passive effect {passive.PassiveEff} lasts no time")],
        IEnumerable list => list.Cast<object?>().SelectMany(FaultsOf),
        SSAttack attack => EndlessOf(attack.SFX).Concat(FaultsWithin(attack)),
        SSProjectile shot => EndlessOf([.. shot.SFX, .. shot.MissSFX]).Concat(FaultsWithin(shot)),
        SSPassiveEffect or TQBehaviour => FaultsWithin(value),
        _ when value.GetType().IsDefined(typeof(SettingsAttribute), inherit: true) => FaultsWithin(value),
        _ => [],
    };

    /// <summary>Nobody ends the sound of a blow or a shot.</summary>
    IEnumerable<(string Mark, string Fault)> EndlessOf(IEnumerable<SoundEvent> sounds)
    {
        foreach (var sound in sounds)
            if (EFmodEvent.NameOf(sound.Id) is { } name && m_Sounds.Lasts(name)) yield return (name, $"the sound {name} would never end; spells, passive effects and special units can have such ones");
    }

    IEnumerable<(string Mark, string Fault)> FaultsWithin(object value) => Setting.Of(value.GetType()).Where(static setting => setting.CanRead && !setting.IsPlain).SelectMany(setting => FaultsOf(setting.Get(value)));

    static IEnumerable<(string Mark, string Fault)> FaultsOf(SSEffect effect)
    {
        if (effect.Targets.Length == 0) yield return ($"name=\"{effect.Name}\"", $"the effect '{effect.Name}' has no targets");
        string amount = effect.Effect.Value;
        if (amount.Length == 0 || int.TryParse(amount, out _)) yield break;
        foreach (var variable in effect.FormulaVariables)
            if (variable.Name.Length > 0) amount = amount.Replace(variable.Name, "1");
        string? fault = null;
        try { Convert.ToSingle(new Expression(amount, ExpressionOptions.NoCache) { CultureInfo = CultureInfo.InvariantCulture }.Evaluate(), CultureInfo.InvariantCulture); }
        catch (Exception e) { fault = $"the amount '{effect.Effect.Value}' of '{effect.Name}' cannot be calculated: {e.Message}"; }
        if (fault != null) yield return (effect.Effect.Value, fault);
    }
}
