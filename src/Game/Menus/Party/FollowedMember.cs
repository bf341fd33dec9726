using System.Collections;
using PawBrawl.Backend.Hosted;
using PawBrawl.Netplay;

namespace PawBrawl.Menus.Party;

/// <summary>
/// Takes this program along when a member who leads the party names his search or his server. When he does so again and again, his friends stand in
/// the party's screen for some seconds each time, so that they can leave him.
/// </summary>
sealed class FollowedMember(FusionPartyPlayerData member)
{
    /// <summary>Seconds in the party's screen, once a leader is followed more often than one plays. He waits a little longer for his friends.</summary>
    const double c_Rest = 4;

    /// <summary>In the party with this code, whatever its leader does: after each match he has a new record.</summary>
    static (string Party, Allowance Left) s_Following = ("", New);

    /// <summary>None while he is on his way: a search that finds nobody leads to a server at once.</summary>
    static double? s_HomeSince;

    /// <summary>What is followed as soon as there is allowance for it.</summary>
    readonly HashSet<string> m_Waiting = [];

    /// <summary>Two for each match.</summary>
    static Allowance New => new(8, 60);

    /// <summary>The player is back in his party, or in its screen.</summary>
    public static void TellHome() => s_HomeSince = World.Clock.RealTime;

    public void FollowTicket() => member.StartRoutine(Follow("matchmaking ticket id", () => member.MatchmakingTicketID, FusionPartyManager.TellTicket));
    public void FollowServer() => member.StartRoutine(Follow("dedicated server id", () => member.DedicatedServerIDAndRegion, FusionPartyManager.TellServer));

    /// <param name="read">What the member says by the time that it is followed.</param>
    IEnumerator Follow(string what, Func<string> read, Action<string> tell)
    {
        if (FusionPartyManager.Instance.Live() is not { HasRunner: true })
        {
            TQLog.Error("No runner!");
            yield break;
        }
        if (!IsToBeFollowed() || !m_Waiting.Add(what)) yield break;
        if (OpenParty.CodeOf(FusionPartyManager.CurrentSessionName ?? "") is var party && party != s_Following.Party) s_Following = (party, New);
        // The leader's own program does not wait.
        if (!member.HasStateAuthority) yield return Wait.Until(static () => s_Following.Left.Wait(World.Clock.RealTime) <= 0 || !(World.Clock.RealTime < s_HomeSince + c_Rest));
        m_Waiting.Remove(what);
        if (!IsToBeFollowed()) yield break;
        if (!member.HasStateAuthority) s_Following.Left.Spend(World.Clock.RealTime);
        s_HomeSince = null;
        TQLog.Info($"Received {what}: {read()}");
        tell(read());

        bool IsToBeFollowed() => read().Length > 0 && FusionPartyManager.Leader == member;
    }
}
