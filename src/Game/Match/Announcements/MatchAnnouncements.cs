using PawBrawl.FX.Manager;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Announcements;

/// <summary>What players see and hear of the great moments. Where nobody plays, nothing is shown.</summary>
public static class MatchAnnouncements
{
    /// <summary>Seconds.</summary>
    const float c_KillDuration = 5, c_StartDuration = 1.2f;
    const string c_Own = "tag-lagoon", c_Other = "tag-coral", c_News = "tag-sun";

    extension(GameplayEventsManager events)
    {
        /// <summary>Tells the player how he stands.</summary>
        /// <returns>The text's key; none without a player.</returns>
        public string? LaunchLeadingAnnouncement()
        {
            if (!VoduzNetworker.IsMainPlayerSet || GlobalScoreManager.Instance.Live() is not { } scores) return null;
            var own = VoduzNetworker.MainPlayer.Team;
            // Before the first point nobody leads.
            bool isClose = scores.IsCloseFight(own) || scores.CurrentLeadingTeam == EPawBrawlTeam.None;
            var (key, box) = isClose ? ("CloseFight", c_News) : scores.CurrentLeadingTeam == own ? ("Leading", c_Own) : ("NotLeading", c_Other);
            if (ServerNetworker.GetGameMode() == EArenaGameMode.TeamVersus) key = "Team" + key;
            Announcer.Call(EAnnouncementType.Normal, new Announcement(Localization.GetLocalizedText(key), box: box, icon: "crown"));
            return key;
        }

        public void Launch30SecondLeft()
        {
            MatchVoice.Say(EFmodEvent.PawBrawl_Announcement_GamePhase_30SecondsLeft, ECall.Phase);
            ShowBanner("30sLeft");
        }

        public void FireKillAnnouncement(KillData kill)
        {
            if (!VoduzNetworker.IsMainPlayerSet) return;
            bool isOwn = kill.KillList is [.., var last] && last == VoduzNetworker.MainPlayer, isEnemy = kill.Killer.Team != VoduzNetworker.MainPlayer.Team;
            string text = kill.KillCount < 4 ? Localization.GetLocalizedText($"Kill_{kill.KillCount}") : Localization.Fill(Localization.GetLocalizedText("Kill_n"), "Count", kill.KillCount);
            text = Localization.Fill(text, "Enemy", isEnemy ? Localization.GetLocalizedText("Enemy") : "").Trim();
            if (kill.Killer == VoduzNetworker.MainPlayer && kill.Killer.Bounty is > 0 and var bounty) text += $" +{bounty}";
            string? rival = (isEnemy ? kill.Killer : kill.KillList.LastOrDefault()).Live()?.NetworkPlayerStatus.Live()?.PlayerName;
            // Whoever lies there reads it large in the middle of the screen.
            if (!isOwn) Announcer.Call(EAnnouncementType.Kill, new Announcement(text, c_KillDuration, box: isEnemy ? c_Other : c_Own, name: rival), interrupt: true);
            events.PlayKillAnnouncementAudio(kill.KillCount, isEnemy);
        }

        /// <param name="team">All of it lie on the ground.</param>
        public void FireAceAnnouncement(EPawBrawlTeam team)
        {
            if (!VoduzNetworker.IsMainPlayerSet) return;
            Announcer.Call(EAnnouncementType.Kill, new Announcement(Localization.GetLocalizedText("Ace"), c_KillDuration, box: c_News), interrupt: true);
            MatchVoice.Say(EFmodEvent.PawBrawl_Announcement_KO_ACE, ECall.Team);
        }

        public void PlayKillAnnouncementAudio(int killNumber, bool isEnemy) => MatchVoice.Say(killNumber switch
        {
            1 => isEnemy ? EFmodEvent.PawBrawl_Announcement_KO_KOEnemy_1 : EFmodEvent.PawBrawl_Announcement_KO_KO_1,
            2 => isEnemy ? EFmodEvent.PawBrawl_Announcement_KO_KOEnemy_2 : EFmodEvent.PawBrawl_Announcement_KO_KO_2,
            3 => isEnemy ? EFmodEvent.PawBrawl_Announcement_KO_KOEnemy_3 : EFmodEvent.PawBrawl_Announcement_KO_KO_3,
            _ => isEnemy ? EFmodEvent.PawBrawl_Announcement_KO_KOEnemy_N : EFmodEvent.PawBrawl_Announcement_KO_KO_N,
        });

        internal void AnnounceCrunchTime()
        {
            ShowBanner("CrunchTime");
            ActionWorldGlobalVolume.InstanceSingleton.Live()?.SetColorFilterToCrunchTime();
            if (FmodAudioPlayer.IsInstanciated) FmodAudioPlayer.Instance.SendMusicParameter("MatchState", "crunch");
            if (events.LaunchLeadingAnnouncement() is { } key) MatchVoice.Say(EFmodEvent.PawBrawl_Announcement_GamePhase_CrunchTime, ECall.Phase, "Lead", key);
        }
    }

    /// <summary>From where it was done, so that everybody knows where a fight is.</summary>
    internal static void LetKillBeHeard(KillData kill)
    {
        if (!VoduzNetworker.IsMainPlayerSet || MatchCourse.IsDecided) return;
        var place = kill.Killer.Object.Position;
        SFXManager.CreateSFX(new SoundEvent(EFmodEvent.PawBrawl_Announcement_KillPing), place);
        SFXManager.CreateSFX(new SoundEvent(EFmodEvent.PawBrawl_Announcement_CrowdCheer), place);
    }

    internal static void LaunchPlayerDisconnectedAnnouncement(VoduzNetworker player)
    {
        if (!VoduzNetworker.IsMainPlayerSet || player.Team != VoduzNetworker.MainPlayer.Team) return;
        MatchVoice.Say(EFmodEvent.PawBrawl_Announcement_AllyDisconnected, ECall.Team);
        Announcer.Call(EAnnouncementType.Normal, new Announcement(Localization.GetLocalizedText("AllyDisconnected"), box: c_Other, icon: "robot"));
    }

    /// <summary>Said and written, but not in the training arena, where no clock runs.</summary>
    internal static void AnnounceStart()
    {
        MatchVoice.Say(EFmodEvent.PawBrawl_Announcement_GamePhase_MatchStart, ECall.Phase);
        if (VoduzNetworker.IsMainPlayerSet && GameRules.Current is { Time.Activated: true })
            Announcer.Call(EAnnouncementType.Big, Localization.GetLocalizedText("MatchStart"), c_StartDuration);
    }

    /// <summary>The clock makes room for it.</summary>
    static void ShowBanner(string key)
    {
        if (!VoduzNetworker.IsMainPlayerSet) return;
        Announcer.Call(EAnnouncementType.Big, new Announcement(Localization.GetLocalizedText(key),
            onStart: static () => NetworkTimer.Instance.Live()?.Hide(), onEnd: static () => NetworkTimer.Instance.Live()?.Show()));
    }
}
