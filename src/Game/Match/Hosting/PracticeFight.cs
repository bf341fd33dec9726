using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Hosting;

/// <summary>
/// A short fight of bots that nobody sees, as fast as the machine can, while a server waits for its match. What a fight needs is read
/// and compiled then; a server that does this under its players' eyes stands still for moments.
/// </summary>
public sealed class PracticeFight : TQBehaviour
{
    /// <summary>Seconds of the game: enough for ultimates and knock-outs; and those after which something must be wrong.</summary>
    const float c_Length = 45, c_Longest = 120;

    float m_Fought, m_Age;
    bool m_HasBots;

    public bool IsOver { get; private set; }

    /// <summary>A match without players has been prepared: nobody is let in.</summary>
    public void Begin()
    {
        World.Loop.IsHurrying = true;
        MatchmakingData.SlotCount = MatchmakingData.BotCount = PBServerGameManager.BigMatchSlotCount;
        PBServerAppState.OpenPreparedMatch();
    }

    /// <summary>The server's own scene comes back soon; there is time for that in any stage.</summary>
    public void End()
    {
        IsOver = true;
        World.Loop.IsHurrying = false;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (PBPlayAppState.Instance is not { } match) return;
        if (IsOver)
        {
            PBPlayAppState.ExitGameScene();
            return;
        }
        bool isFighting = EPBPlaySubState.Battlefield.Equals(match.StateMachine?.TopStateReference);
        if (!m_HasBots && EPBPlaySubState.WaitingRoom.Equals(match.StateMachine?.TopStateReference))
        {
            m_HasBots = true;
            Seating.CreateBotsForMissingPlayers();
        }
        if (isFighting) m_Fought += World.Clock.Delta;
        if (m_Fought > c_Length || (m_Age += World.Clock.Delta) > c_Longest) End();
    }
}
