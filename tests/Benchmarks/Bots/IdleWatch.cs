using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Match.Bots;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Benchmarks.Bots;

/// <summary>Notices bots that do nothing: they neither move nor strike, though nobody holds them and they do not lie in wait.</summary>
sealed class IdleWatch
{
    const float c_Moved = 0.5f, c_TooLong = 3;

    readonly Dictionary<VoduzNetworker, (Vector3 At, double For)> m_Seen = [];

    /// <summary>What those did who stood longer than three seconds.</summary>
    public string Places { get; private set; } = "";

    /// <summary>The longest that anybody has stood now.</summary>
    public double Look(double seconds)
    {
        double longest = 0;
        foreach (var bot in VoduzBotBaseApp.Instances)
        {
            var (blackboard, avatar) = (bot.BotBlackboard, bot.BotBlackboard.VoduzNetworker);
            var (at, standing) = m_Seen.GetValueOrDefault(avatar);
            bool acts = Vector3.Distance(at, avatar.Object.Position) > c_Moved || avatar.Killed || avatar.IsUnderSkillControl || avatar.IsImmobile || avatar.IsInvisible
                || avatar.CooldownController!.GetRemainingTime(EVoduzActionInput.Attack) > 0 || blackboard.BotAction == "WaitEventActionState";
            m_Seen[avatar] = acts ? (avatar.Object.Position, 0) : (at, standing + seconds);
            if (!acts && standing <= c_TooLong && standing + seconds > c_TooLong) Places += $"{blackboard.BotState} {blackboard.BotMission}/{blackboard.BotAction} at {avatar.Object.Position.X:0},{avatar.Object.Position.Z:0} {Describe(blackboard.BotTarget, avatar)}; ";
            longest = Math.Max(longest, m_Seen[avatar].For);
        }
        return longest;
    }

    static string Describe(EntityNetworker? target, VoduzNetworker avatar) =>
        target == null ? "after nobody" : $"{Vector3.Distance(target.Object.Position, avatar.Object.Position):0.0} from {target.PBType}, strikes at {avatar.VoduzManager.StatePawBrawl?.FightingState?.Target.Live()?.PBType.ToString() ?? "nobody"}";
}
