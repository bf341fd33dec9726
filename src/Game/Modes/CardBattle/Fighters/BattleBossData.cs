using PawBrawl.Data.Collection;
using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Teams;

namespace PawBrawl.Modes.CardBattle.Fighters;

/// <summary>The boss of a raid.</summary>
public sealed class BattleBossData(TeamBattleData team, BossData boss) : BattleCharacterData(team, BossBattleRSD.GetBoss(boss.Species)!, boss)
{
    public BossData Boss { get; } = boss;
    public BossBattleRSD BossRSD => (BossBattleRSD)CharacterRSD;
}
