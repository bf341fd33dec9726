using System.Numerics;
using PawBrawl.Match.Fighters.Buddies;
using PawBrawl.Match.Fighters.States;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Units;

/// <summary>What a buddy thinks with: a component of its template, which thinks on its host.</summary>
public interface IBuddyMind
{
    /// <summary>It may go now; at every step until somebody takes it away.</summary>
    event Action? OnRecallEnd;

    /// <summary>None before it has begun.</summary>
    FighterStateMachine? FighterStateMachine { get; }

    /// <summary>It is in the field, for that avatar, and does first what it came for.</summary>
    void Begin(PBBuddyData buddyData, VoduzNetworker master);

    /// <summary>Where others than its host see it arrive.</summary>
    void ShowEntrySkill(EDamageSource source, Vector3 forward);
    void PrepareRecall();

    /// <summary>It never gets up again.</summary>
    void KnockedOut();
}
