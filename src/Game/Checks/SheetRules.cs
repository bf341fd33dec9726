using PawBrawl.Data.Items;
using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Data.Sheets.Match;

namespace PawBrawl.Checks;

/// <summary>What must hold between the rows of sheets, and what no column can say by itself.</summary>
static class SheetRules
{
    /// <summary>The sheet at fault, its row if it is one row's fault, and what is wrong.</summary>
    public static IEnumerable<(Type Sheet, BaseRSD? Row, string Fault)> Faults(GameContent content)
    {
        foreach (var table in content.Tables)
            if (IsSingle(table.Type) && table.Rows.Count != 1 && table.Sheet != null) yield return (table.Type, null, $"it holds one row, not {table.Rows.Count}");

        if (!content.KeysOf(typeof(SkillsRSD)).Contains(BattleCharacterSkillsRSD.c_DefaultAttack)) yield return (typeof(SkillsRSD), null, "the row DefaultAttack is missing, which stands in for unknown skills");
        if (!content.KeysOf(typeof(SkillsProjectileRSD)).Contains(BattleCharacterSkillsRSD.c_DefaultAttack)) yield return (typeof(SkillsProjectileRSD), null, "the row DefaultAttack is missing, which stands in for unknown skills");
        if (!content.KeysOf(typeof(VoduzAttireRSD)).Contains("Default")) yield return (typeof(VoduzAttireRSD), null, "the row Default is missing, which new players wear");
        if (!content.KeysOf(typeof(PerformanceTrackerRSD)).Contains(nameof(EPawBrawlMap.LD02))) yield return (typeof(PerformanceTrackerRSD), null, "the row LD02 is missing, which stands in for other maps");
        if (!content.Rows<PlayFabQueuesRSD>().Exists(static queue => queue is { IsActive: true, IsDebug: false })) yield return (typeof(PlayFabQueuesRSD), null, "no queue is offered");

        foreach (var row in content.Rows<BotSituationRSD>())
            if (row.Buddy.Length > 0 == row.Ultimates.Length > 0) yield return (typeof(BotSituationRSD), row, $"a row names a buddy or an ultimate, not both and not none: '{row.Buddy}', '{row.Ultimates}'");
        var situations = content.KeysOf(typeof(BotSituationRSD));
        foreach (var item in content.Items.Values)
            if (item.ContentType is EItemContentType.Buddy or EItemContentType.Ultimate && !situations.Contains(item.FriendlyId)) yield return (typeof(BotSituationRSD), null, $"a row for {item.FriendlyId} is missing, which is in the catalog");

        var bands = content.Rows<CaptureTryCountRSD>().ConvertAll(static row => row.BuddySpawnRate);
        if (bands.Count > 0 && (!IsRising(bands) || bands[^1] != 1)) yield return (typeof(CaptureTryCountRSD), null, "the rates must rise from row to row and end at 1");

        foreach (var settle in content.Rows<BattleSettleRSD>())
            if (!IsRising([settle.RankF, settle.RankD, settle.RankC0, settle.RankC1, settle.RankC2, settle.RankB0, settle.RankB1, settle.RankB2, settle.RankA0, settle.RankA1, settle.RankA2, settle.RankS0, settle.RankS1, settle.RankS2]))
                yield return (typeof(BattleSettleRSD), settle, "each grade must take a higher score than the one below it");

        foreach (var settings in content.Rows<SettingsRSD>())
        {
            int levels = content.Rows<LevelDesignRSD>().Count(static level => level.Contexts.Contains(ELevelContext.Game));
            if (settings.StartLoopLevelIndex < 0 || settings.StartLoopLevelIndex >= levels) yield return (typeof(SettingsRSD), settings, $"StartLoopLevelIndex: {settings.StartLoopLevelIndex} is not one of the {levels} levels");
            if (!IsRising([settings.WinFirstStarRatio, settings.WinSecondStarRatio, settings.WinThirdStarRatio])) yield return (typeof(SettingsRSD), settings, "each star must take more success than the one before");
            if (settings.MediumDamageThreshold > settings.BigDamageThreshold || settings.MediumHealThreshold > settings.BigHealThreshold) yield return (typeof(SettingsRSD), settings, "a medium threshold lies above the big one");
        }

        foreach (var match in content.Rows<MatchSettingsRSD>())
            if (!Color.TryParse(match.CrunchTimeScreenColor, out _)) yield return (typeof(MatchSettingsRSD), match, $"CrunchTimeScreenColor: '{match.CrunchTimeScreenColor}' is no colour (RRGGBB or RRGGBBAA)");

        foreach (var ultimate in content.Rows<UltimatesInfosRSD>())
        {
            if (!content.Items.TryGetValue(ultimate.Ultimate, out var item)) continue;
            if (item.UIChargeCost != ultimate.ChargeCost) yield return (typeof(UltimatesInfosRSD), ultimate, $"{ultimate.Ultimate} costs {ultimate.ChargeCost} here and {item.UIChargeCost} in the catalog");
            if (!item.UICategories.SequenceEqual(ultimate.Categories)) yield return (typeof(UltimatesInfosRSD), ultimate, $"{ultimate.Ultimate} is {string.Join('|', ultimate.Categories)} here and {string.Join('|', item.UICategories)} in the catalog");
        }

        foreach (var bounds in content.Rows<BoundsBuddyStatsRSD>())
            foreach (var buddy in content.Rows<BuddyStatsRSD>())
                foreach (var (name, value, min, max) in new[]
                {
                    (nameof(buddy.HP), buddy.HP, bounds.HealthMin, bounds.HealthMax), (nameof(buddy.HarvestRate), buddy.HarvestRate, bounds.HarvestRateMin, bounds.HarvestRateMax),
                    (nameof(buddy.Damage), buddy.Damage, bounds.DamagesMin, bounds.DamagesMax), (nameof(buddy.KnockoutTime), buddy.KnockoutTime, bounds.KnockoutTimeMin, bounds.KnockoutTimeMax),
                })
                    if (value < min || value > max) yield return (typeof(BuddyStatsRSD), buddy, $"{buddy.Buddy}, {name}: {value} is not between {min} and {max}, as BoundsBuddyStats says");
    }

    static bool IsRising<T>(IReadOnlyList<T> values) where T : IComparable<T> => values.Zip(values.Skip(1)).All(static pair => pair.First.CompareTo(pair.Second) < 0);

    static bool IsSingle(Type type) => type.BaseType is { IsGenericType: true } b && b.GetGenericTypeDefinition() == typeof(SingleRowRSD<>);
}
