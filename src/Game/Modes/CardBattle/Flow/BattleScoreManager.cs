using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;

namespace PawBrawl.Modes.CardBattle.Flow;

/// <summary>The damage done to the boss, times combos, times ultimates; one of either counts as none.</summary>
public sealed class BattleScoreManager : ScoreManager
{
    public override int FinalScore
    {
        get
        {
            var battle = BattleResult.Current;
            m_Score = (int)((double)battle.DamageDone * Math.Max(1, battle.TotalCombo) * Math.Max(1, battle.UltimatesUsed));
            return base.FinalScore;
        }
    }
}
