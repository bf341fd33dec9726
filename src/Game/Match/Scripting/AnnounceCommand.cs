using PawBrawl.Engine.Scripting;
using PawBrawl.Match.Announcements;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Scripting;

/// <summary>Calls something out over the fight as if it had happened, with its voice.</summary>
sealed class AnnounceCommand : ScriptCommand
{
    public override string Usage => "announce KO COUNT|rival COUNT|ace|crunch|seconds|lost";

    public override void Begin(string[] args)
    {
        if (GameplayEventsManager.Instance.Live() is not { } events || !VoduzNetworker.IsMainPlayerSet) throw new InvalidOperationException("No match is running.");
        var (player, rival) = (VoduzNetworker.MainPlayer, VoduzNetworker.Players.First(static other => other.Team != VoduzNetworker.MainPlayer.Team));
        switch (args[0])
        {
            case "KO": events.FireKillAnnouncement(Kills(player, rival, Number(args[1]))); break;
            case "rival": events.FireKillAnnouncement(Kills(rival, player, Number(args[1]))); break;
            case "ace": events.FireAceAnnouncement(rival.Team); break;
            case "crunch": events.LaunchCrunchTime(); break;
            case "seconds": events.Launch30SecondLeft(); break;
            case "lost": events.KillAnnouncer.FirePlayerDisconnected(player); break;
            default: throw new FormatException($"Nobody announces '{args[0]}'.");
        }
    }

    static KillData Kills(VoduzNetworker killer, VoduzNetworker victim, int count)
    {
        var kills = new KillData(killer);
        kills.SetKills([.. Enumerable.Repeat(victim, count)]);
        return kills;
    }
}
