using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Announcements;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Hud.Displays;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;
using PawBrawl.Services.Screens;

namespace PawBrawl.Game.Tests.Match.Screens;

public sealed class AnnouncementTests : IDisposable
{
    readonly ArenaGame m_Arena = new();

    public void Dispose() => m_Arena.Dispose();

    static string Shown(EAnnouncementType type) =>
        Finder.FindRoot(ERoot.Canvas)!.Find($"{type}AnnouncementText") is { Active: true } line ? line.Get<Text>()!.Value : "";

    [Fact]
    public void One_line_follows_the_other_an_urgent_one_takes_the_place_and_none_comes_after_the_end()
    {
        m_Arena.OpenScreen();
        var heard = new List<string>();
        Announcement Say(string text) => new(text, 1, onStart: () => heard.Add(text), onEnd: () => heard.Add($"/{text}"));

        UIAnnouncementManager.DisplayAnnouncement(EAnnouncementType.Normal, Say("one"));
        UIAnnouncementManager.DisplayAnnouncement(EAnnouncementType.Normal, Say("two"));
        UIAnnouncementManager.DisplayAnnouncement(EAnnouncementType.Big, Say("big"));
        m_Arena.Seconds(0.9);
        Assert.Equal(("one", "big"), (Shown(EAnnouncementType.Normal), Shown(EAnnouncementType.Big)));
        m_Arena.Until(() => Shown(EAnnouncementType.Normal) == "two");
        UIAnnouncementManager.DisplayAnnouncement(EAnnouncementType.Normal, Say("urgent"), interrupt: true);
        m_Arena.Seconds(0.6);
        Assert.Equal("urgent", Shown(EAnnouncementType.Normal));
        Assert.Equal(["one", "big", "/one", "two", "/two", "urgent"], heard.Where(static h => h != "/big"));

        UIAnnouncementManager.Clear();
        UIAnnouncementManager.Stop();
        UIAnnouncementManager.DisplayAnnouncement(EAnnouncementType.Normal, Say("late"));
        m_Arena.Seconds(0.5);
        Assert.Equal("", Shown(EAnnouncementType.Normal));
        Assert.Equal("/urgent", heard[^1]);
    }

    [Fact]
    public void A_line_that_keeps_the_last_ones_deep_colour_has_the_outline_that_goes_with_it()
    {
        m_Arena.OpenScreen();
        var blue = new Color(0.2f, 0.3f, 0.9f);
        UIAnnouncementManager.DisplayAnnouncement(EAnnouncementType.Normal, new Announcement("deep", 1, color: blue));
        UIAnnouncementManager.DisplayAnnouncement(EAnnouncementType.Normal, "after it");
        m_Arena.Until(() => Shown(EAnnouncementType.Normal) == "deep");
        var line = Finder.FindRoot(ERoot.Canvas)!.Find("NormalAnnouncementText")!.Get<Text>()!;
        string? deep = line.Style;
        m_Arena.Until(() => Shown(EAnnouncementType.Normal) == "after it");
        Assert.Equal((blue, deep), (line.Color with { A = 1 }, line.Style));
    }

    [Fact]
    public void Knock_outs_in_a_row_grow_into_one_announcement_and_each_stays_long_enough()
    {
        var killer = m_Arena.AddPlayer(Vector3.Zero);
        var rival = m_Arena.AddEnemy(new(0, 0, 8));
        var told = new List<(VoduzNetworker Killer, int Count)>();
        var kills = new SceneObject("Events").Add<GameplayEventsManager>().KillAnnouncer;
        kills.OnKill += kill => told.Add((kill.Killer, kill.KillCount));
        void Kill(VoduzNetworker by, EUnitType unit = EUnitType.Avatar) => kills.FireKill(by, by == killer ? rival : killer, unit, EDamageSource.World);

        Kill(killer);
        m_Arena.Seconds(0.05);
        Kill(killer);
        Kill(killer, EUnitType.Buddy1);
        Kill(rival);
        m_Arena.Seconds(1.9);
        Assert.Equal([(killer, 2)], told);
        m_Arena.Seconds(0.5);
        Assert.Equal([(killer, 2), (rival, 1)], told);
        Kill(killer);
        m_Arena.Seconds(2.5);
        Assert.Equal((killer, 3), told[^1]);
        m_Arena.Seconds(8);
        Kill(killer);
        m_Arena.Seconds(0.3);
        Assert.Equal((killer, 1), told[^1]);
    }

    [Fact]
    public void A_knock_out_counts_once_for_the_avatar_that_made_it()
    {
        var killer = m_Arena.AddPlayer(Vector3.Zero);
        var victim = m_Arena.AddEnemy(new(0, 0, 8));
        var kills = new SceneObject("Events").Add<GameplayEventsManager>().KillAnnouncer;
        KillData? told = null;
        kills.OnKill += kill => told = kill;
        victim.ApplyDamage(1000, killer, EDamageSource.World);
        m_Arena.Until(() => told != null);
        Assert.Equal((killer, 1, 1), (told!.Killer, told.KillCount, killer.Kill));
    }

    [Fact]
    public void The_last_one_of_a_team_to_fall_makes_an_ace()
    {
        var killer = m_Arena.AddPlayer(Vector3.Zero);
        VoduzNetworker[] rivals = [m_Arena.AddEnemy(new(0, 0, 8)), m_Arena.AddEnemy(new(3, 0, 8))];
        var beaten = new List<EPawBrawlTeam>();
        new SceneObject("Events").Add<GameplayEventsManager>().KillAnnouncer.OnAce += beaten.Add;
        foreach (var rival in rivals)
        {
            Assert.Empty(beaten);
            rival.ApplyDamage(1000, killer, EDamageSource.World);
            m_Arena.Seconds(3);
        }
        m_Arena.Until(() => beaten.Count > 0);
        Assert.Equal([EPawBrawlTeam.Blue], beaten);
        m_Arena.TakeErrors(); // no match host
    }
}
