using System.Numerics;
using PawBrawl.Match.Bots;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Benchmarks.Bots;

/// <summary>Notices bots that run to and fro on the spot for three seconds and strike nobody meanwhile.</summary>
sealed class DanceWatch
{
    const int c_Looks = 12;
    const float c_Spot = 2.5f, c_Way = 5;

    readonly Dictionary<VoduzNetworker, List<Vector3>> m_Steps = [];

    /// <summary>What they were at, one name for each time.</summary>
    public List<string> Dances { get; } = [];

    /// <summary>To be called four times a second.</summary>
    public void Look()
    {
        foreach (var bot in VoduzBotBaseApp.Instances)
        {
            var avatar = bot.BotBlackboard.VoduzNetworker;
            if (!m_Steps.TryGetValue(avatar, out var steps)) m_Steps.Add(avatar, steps = []);
            if (avatar.Killed || avatar.IsUnderSkillControl || avatar.IsImmobile || avatar.IsInvisible || avatar.CooldownController!.GetRemainingTime(EVoduzActionInput.Attack) > 0) steps.Clear();
            steps.Add(avatar.Object.Position);
            if (steps.Count < c_Looks) continue;
            float way = steps.Zip(steps.Skip(1), Vector3.Distance).Sum();
            if (way > c_Way && steps.TrueForAll(step => Vector3.Distance(step, steps[0]) < c_Spot))
            {
                Dances.Add($"{bot.BotBlackboard.BotMission}/{bot.BotBlackboard.BotAction}");
                steps.Clear();
            }
            else steps.RemoveAt(0);
        }
    }
}
