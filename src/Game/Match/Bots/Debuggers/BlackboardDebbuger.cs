using System.Globalization;
using PawBrawl.App.Timing;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Bots.Brain;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Bots.Debuggers;

/// <summary>Keeps the blackboards of all bots of a match and lists what stands on them, a line for each.</summary>
public sealed class BlackboardDebbuger : TQBehaviour
{
    const float c_RefreshesPerSecond = 5;

    readonly TimeLimiter m_Limiter = new(c_RefreshesPerSecond);
    readonly List<PBBotBlackboard> m_Blackboards = [];
    Text m_Text = null!;

    /// <summary>None without bots, and on servers.</summary>
    public static BlackboardDebbuger? Instance { get; private set; }

    public IReadOnlyList<PBBotBlackboard> Blackboards => m_Blackboards;

    public void AddExisitingBlackboard(PBBotBlackboard blackboard) => m_Blackboards.Add(blackboard);
    public void RemoveBlackboard(PBBotBlackboard blackboard) => m_Blackboards.Remove(blackboard);

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        FindComponent(out m_Text, "BlackboardsText");
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_Text != null && m_Limiter.CanProcess()) m_Text.Value = string.Join('\n', m_Blackboards.Select(Describe));
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    static string Describe(PBBotBlackboard blackboard) => string.Create(CultureInfo.InvariantCulture,
        $"{blackboard.VoduzNetworker.UnitName} {blackboard.BotDifficulty:0.00}: {blackboard.BotMission}{(blackboard.BotTarget is { } target ? " " + NameOf(target) : "")}, sees {blackboard.OpponentPlayersInSight.Count}");

    static string NameOf(EntityNetworker target) => target is VoduzNetworker avatar ? avatar.UnitName : target.Object.Name.Replace("(Clone)", "");
}
