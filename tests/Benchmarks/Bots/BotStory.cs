using System.Globalization;
using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Match.Bots;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Summoning;
using PawBrawl.Match.Units;

namespace PawBrawl.Benchmarks.Bots;

/// <summary>Tells what every bot does, a line for each of them and each second: to be read when one of them looks dumb.</summary>
sealed class BotStory
{
    readonly Dictionary<VoduzNetworker, Vector3> m_Before = [];

    public List<string> Lines { get; } = [];

    /// <summary>To be called once a second.</summary>
    public void Look()
    {
        for (int i = 0; i < VoduzBotBaseApp.Instances.Count; i++)
        {
            var blackboard = VoduzBotBaseApp.Instances[i].BotBlackboard;
            var avatar = blackboard.VoduzNetworker;
            var position = avatar.Object.Position;
            float way = Vector3.Distance(m_Before.GetValueOrDefault(avatar, position), position);
            m_Before[avatar] = position;
            string who = $"{NetworkTimer.Instance!.Time,3:0} #{i} {avatar.Team,-6} {avatar.Weapon,-12}";
            if (avatar.Killed) Lines.Add($"{who} lies on the ground");
            else
                Lines.Add(string.Create(CultureInfo.InvariantCulture, $"{who} at {position.X,5:0.0} {position.Z,5:0.0} went {way,4:0.0} life {avatar.Life,3:0} crystals {avatar.CrystalCount,3} buddies {Buddies(avatar)} {avatar.Ultimate} {avatar.UltimateCharge / avatar.UltimateChargeCost:0.0}{(avatar.IsInvisible ? " unseen" : "")} ")
                    + $"{blackboard.BotMission}/{blackboard.BotAction.Replace("ActionState", "")} after {Who(blackboard.BotTarget, avatar)}, strikes at {Who(avatar.VoduzManager.StatePawBrawl?.FightingState?.Target, avatar)}, next rival {Who(Nearest(blackboard.OpponentPlayersInSight, position), avatar)}");
        }
    }

    static EntityNetworker? Nearest(List<EntityNetworker> rivals, Vector3 position) =>
        rivals.Where(rival => rival != null).MinBy(rival => Vector3.Distance(rival.Object.Position, position));

    /// <summary>Out, ready, resting or knocked out.</summary>
    static string Buddies(VoduzNetworker avatar) =>
        string.Concat(avatar.BuddyInvokers.Values.Select(invoker => invoker.CurrentState?.StateEnum switch { EBuddyInvokerUIState.Recall => 'O', EBuddyInvokerUIState.Invocation => 'r', EBuddyInvokerUIState.KO => 'x', _ => '.' }));

    static string Who(EntityNetworker? entity, VoduzNetworker avatar) =>
        entity.Live() is { } there ? string.Create(CultureInfo.InvariantCulture, $"{there.PBType} {Vector3.Distance(there.Object.Position, avatar.Object.Position):0.0}") : "nobody";
}
