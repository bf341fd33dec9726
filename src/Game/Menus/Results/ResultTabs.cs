using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Online.Matchmaking;
using TQMulti.Data;

namespace PawBrawl.Menus.Results;

/// <summary>Crystals and score, and what they were won with.</summary>
public sealed class ResultOverallTabContent : ResultScreenContentTabRenderer
{
    protected override SceneObject CreateSlot(PlayerStatusData player, SceneObject template, SceneObject? parent)
    {
        var slot = base.CreateSlot(player, template, parent);
        ShowIcon(slot, "WeaponIcon", player.Weapon == null ? null : MainLobbyHelper.GetWeaponImage(player.Weapon));
        ShowIcon(slot, "UltimateIcon", player.Ultimate == null ? null : MainLobbyHelper.GetUltimateImage(player.Ultimate));
        Write(slot, "CrystalScoreText", Standing.Crystals(player));
        if (PBPlayDataManager.Instance is { GameMode: not EArenaGameMode.TeamVersus, IsDraw: false } match) Standing.ShowMedal(slot, match.GetPlace(player));
        if (Write(slot, "TotalScoreText", player.VoduzStats.PTrackerStats[EPTStat.TotalScore]) is { } score && player.IsMVP) score.Color = c_MVPTextColor;
        return slot;
    }

    static void ShowIcon(SceneObject slot, string name, Sprite? picture)
    {
        if (picture != null && slot.Find(name)?.Find("ActionIcon")?.Get<Image>() is { } image) image.Sprite = picture;
    }
}

public sealed class ResultCombatTabContent : ResultScreenContentTabRenderer
{
    protected override SceneObject CreateSlot(PlayerStatusData player, SceneObject template, SceneObject? parent)
    {
        var slot = base.CreateSlot(player, template, parent);
        Write(slot, "KnockoutText", player, EPTStat.Kills);
        Write(slot, "FaintText", player, EPTStat.Deaths);
        Write(slot, "DamageDealtText", player, EPTStat.DamageDealt);
        Write(slot, "DamagedAbsorbedText", player, EPTStat.DamageAbsorbed);
        return slot;
    }
}

public sealed class ResultSupportTabContent : ResultScreenContentTabRenderer
{
    protected override SceneObject CreateSlot(PlayerStatusData player, SceneObject template, SceneObject? parent)
    {
        var slot = base.CreateSlot(player, template, parent);
        Write(slot, "HealthText", player, EPTStat.Heal);
        Write(slot, "BuffText", player, EPTStat.DurationBuff);
        Write(slot, "DebuffText", player, EPTStat.DurationDebuff);
        Write(slot, "CrowdText", player, EPTStat.DurationHardCC);
        return slot;
    }
}

/// <summary>What each of the three friends did.</summary>
public sealed class ResultBuddyTabContent : ResultScreenContentTabRenderer
{
    protected override SceneObject CreateSlot(PlayerStatusData player, SceneObject template, SceneObject? parent)
    {
        var slot = base.CreateSlot(player, template, parent);
        Show(slot, 1, player.Buddy1, player.BuddySkin1, player.Buddy1Stats);
        Show(slot, 2, player.Buddy2, player.BuddySkin2, player.Buddy2Stats);
        Show(slot, 3, player.Buddy3, player.BuddySkin3, player.Buddy3Stats);
        return slot;
    }

    static void Show(SceneObject slot, int number, FriendlyID? buddy, FriendlyID? skin, PlayerStatusData.SStats stats)
    {
        if (buddy == null || slot.Find($"Content{number}") is not { } content) return;
        if (content.Find("ColorTint")?.Get<Image>() is { } tint) tint.Color = BuddyClassHelper.GetColorClear(buddy);
        if (content.Find("BuddyImage")?.Get<Image>() is { } picture) picture.Sprite = BuddyResourcesHelper.GetBuddyZoomed(buddy.ToString(), skin?.ToString());
        Write(content, "AttackScoreText", stats.PTrackerStats[EPTStat.DamageDealt]);
        Write(content, "HarvestScoreText", stats.NbCrystal);
    }
}
