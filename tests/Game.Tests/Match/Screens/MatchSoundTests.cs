/*
 * Checks which announcements can be heard and how loud blows are, by asking the audio bus what is
 * playing. The constructor loads the static packages and then their banks, without which no event
 * could sound. The voice tests call MatchVoice.Say at set times, let frames pass and read Heard;
 * the last test looks directly at the sounds that SFXManager returns.
 */
using System.Numerics;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Sparring;
using PawBrawl.Match.Units;

namespace PawBrawl.Game.Tests.Match.Screens;

public sealed class MatchSoundTests : IDisposable
{
    /// <summary>
    /// s_Nothing is a fresh random id that matches no event, so it stands for a call that has no
    /// sound.
    /// </summary>
    static readonly Guid s_KnockOut = EFmodEvent.PawBrawl_Announcement_KO_KO_1, s_Double = EFmodEvent.PawBrawl_Announcement_KO_KO_2, s_Ace = EFmodEvent.PawBrawl_Announcement_KO_ACE,
        s_End = EFmodEvent.PawBrawl_Announcement_GamePhase_MatchSet, s_Nothing = Guid.NewGuid();

    readonly ArenaGame m_Arena = new(headless: false);

    public MatchSoundTests()
    {
        var packages = SparringMatch.LoadPackages(EBundle.Static);
        m_Arena.Until(() => packages.IsCompleted);
        FmodAudioPlayer.Instance.BankManager.LoadBundleList(EBundle.Static);
    }

    public void Dispose() => m_Arena.Dispose();

    /// <summary>
    /// Keeps what follows the last underscore: PawBrawl_Announcement_KO_KO_2 becomes "2" and
    /// PawBrawl_Announcement_KO_ACE becomes "ACE". The rows below expect these short forms.
    /// </summary>
    static string[] Heard => [.. FmodAudioPlayer.Instance.BusMaster!.Bus.GetPlaying().Select(static sound => sound.Event).Where(static name => name.StartsWith("PawBrawl_Announcement_")).Select(static name => name.Split('_')[^1])];

    /// <summary>
    /// Each row holds the rule, which is also the failure message, the calls with their time in
    /// seconds, and what must be heard in order. Times must ascend, since the replay stops at the
    /// first call not yet due. The first and third rows enclose the longest wait: a call 0.5
    /// seconds into another is still said, one at 0.05 would have to wait too long.
    /// </summary>
    public static TheoryData<string, (double At, Guid Sound, ECall Rank)[], string[]> Calls => new()
    {
        { "what can wait comes after the other", [(0, s_KnockOut, ECall.Fight), (0.5, s_Double, ECall.Fight)], ["1", "2"] },
        { "of two that wait the newer one is said", [(0, s_KnockOut, ECall.Fight), (0.4, s_Nothing, ECall.Fight), (0.5, s_Double, ECall.Fight)], ["1", "2"] },
        { "what would come too late is left out", [(0, s_Double, ECall.Fight), (0.05, s_KnockOut, ECall.Fight)], ["2"] },
        { "the end of the match waits for nobody", [(0, s_KnockOut, ECall.Fight), (0.2, s_End, ECall.Phase), (0.3, s_Double, ECall.Fight)], ["1", "MatchSet"] },
        { "a whole team matters more than one of it", [(0, s_KnockOut, ECall.Fight), (0.02, s_Ace, ECall.Team)], ["1", "ACE"] },
        { "one without a sound takes nobody's place", [(0, s_KnockOut, ECall.Fight), (0.4, s_Double, ECall.Fight), (0.5, s_Nothing, ECall.Phase)], ["1", "2"] },
        { "one without a sound is in nobody's way", [(0, s_Nothing, ECall.Phase), (0.1, s_KnockOut, ECall.Fight)], ["1"] },
    };

    [Theory]
    [MemberData(nameof(Calls))]
    public void The_voice_says_one_thing_at_a_time_and_what_matters_first(string rule, (double At, Guid Sound, ECall Rank)[] calls, string[] said)
    {
        var heard = new List<string>();
        int next = 0;
        for (double time = 0; time < 3.5; time += TestGame.c_Frame)
        {
            // The index lives outside the time loop, so each call is made once, and several that
            // fall due within one frame are all made in it.
            for (; next < calls.Length && calls[next].At <= time; next++) MatchVoice.Say(calls[next].Sound, calls[next].Rank);
            m_Arena.Frames();
            var now = Heard;
            Assert.True(now.Length <= 1, rule);
            // A sound plays over many frames and is noted only when it differs from the last one,
            // so the same announcement twice in a row would count once.
            if (now.Length == 1 && heard.LastOrDefault() != now[0]) heard.Add(now[0]);
        }
        Assert.Equal(said, heard);
    }

    sealed class EndedMatch : IMatchCourse
    {
        public bool IsGameStarted => true;
        public bool IsGameOver => true;
        public bool IsDecided => true;
        public int PlayerCount => 1;
    }

    [Fact]
    public void Knock_outs_that_still_wait_are_not_called_after_the_whistle()
    {
        MatchCourse.Current = new EndedMatch();
        MatchVoice.Say(s_End, ECall.Phase);
        m_Arena.Frames(2);
        // The call comes while the end is being announced. The last check, after that has faded,
        // covers both this one and the new knock-out: neither may be heard.
        MatchVoice.Say(s_Ace, ECall.Team);
        m_Arena.Seconds(0.6);
        Assert.Equal(["MatchSet"], Heard);
        m_Arena.Seconds(2);
        MatchVoice.Say(s_KnockOut);
        m_Arena.Frames(2);
        Assert.Empty(Heard);
    }

    [Fact]
    public void What_the_player_does_is_louder_than_the_same_of_others_and_both_at_once_are_heard_as_his()
    {
        var (me, foe) = (m_Arena.AddPlayer(default), m_Arena.AddEnemy(new(1, 0, 0)));
        var blow = new SoundEvent(EFmodEvent.PawBrawl_Player_Hit_Hammer);
        float Strike(VoduzNetworker by, float distance)
        {
            // The pause keeps a blow apart from the one before; without it both would count as one
            // moment, as in the last part of this test.
            m_Arena.Seconds(0.2);
            return SFXManager.CreateSFX(blow, new Vector3(distance, 0, 0), hero: by.Hero)!.Volume;
        }

        Assert.Equal(Strike(me, 1), Strike(me, 8));
        Assert.True(Strike(me, 1) > Strike(foe, 1) && Strike(foe, 1) > Strike(foe, 8));
        m_Arena.Seconds(0.2);
        // The foe's distant blow comes first and the player's follows in the same moment. No
        // second sound is made, hence the null; instead the one already playing takes on full
        // volume and the place of the player's blow.
        var heard = SFXManager.CreateSFX(blow, new Vector3(8, 0, 0), hero: foe.Hero)!;
        Assert.Null(SFXManager.CreateSFX(blow, new Vector3(1, 0, 0), hero: me.Hero));
        Assert.Equal((1, new Vector3(1, 0, 0)), (heard.Volume, heard.Position));
    }
}
