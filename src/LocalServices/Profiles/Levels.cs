using PawBrawl.LocalServices.Content;

namespace PawBrawl.LocalServices.Profiles;

/// <summary>Points gathered and needed towards the next level.</summary>
sealed record LevelProgress(int Progress, int Objective);

/// <summary>Levels count from 1 and follow from experience alone.</summary>
static class Levels
{
    public static int Of(LevelEconomy levels, int experience) => Split(levels, experience).Level;

    /// <summary>At the highest level the bar is full.</summary>
    public static LevelProgress Progress(LevelEconomy levels, int experience)
    {
        var (level, left) = Split(levels, experience);
        var objective = Objective(levels, level);
        return new LevelProgress(level < levels.Max ? left : objective, objective);
    }

    /// <summary>What reaching a level gives.</summary>
    public static IEnumerable<Reward> RewardsFor(LevelEconomy levels, int level) => level % 5 == 0 ? levels.EveryFifthReward : levels.Reward;

    static (int Level, int Left) Split(LevelEconomy levels, int experience)
    {
        var level = 1;
        while (level < levels.Max && experience >= Objective(levels, level)) experience -= Objective(levels, level++);
        return (level, experience);
    }

    static int Objective(LevelEconomy levels, int level) => levels.ObjectiveBase + levels.ObjectivePerLevel * (level - 1);
}
