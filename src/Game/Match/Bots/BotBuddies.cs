using System.Numerics;
using PawBrawl.App.Flow;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Summoning;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Bots;

/// <summary>How a bot uses the buttons of its three buddies. It holds back as its difficulty says.</summary>
public sealed class BotBuddies(VoduzBotBaseApp bot)
{
    /// <summary>Seconds that a buddy stays before it is sent home for another.</summary>
    const float c_Stays = 7;

    VoduzNetworker Avatar => bot.BotBlackboard.VoduzNetworker;

    public static EUnitType Any() => (EUnitType)Lehmer.Range((int)EUnitType.Buddy1, (int)EUnitType.Buddy3 + 1);

    /// <summary>It has just called one, or begun something new.</summary>
    public bool HasToWait => bot.BotBlackboard is { SpawnBuddiesCoolDown: > 0 } or { MissionSpawnBuddyDelay: > 0 };

    /// <summary>None for a place without a buddy.</summary>
    public BuddyInvoker? Get(EUnitType unit) => Avatar.BuddyInvokers.GetValueOrDefault(unit);

    public bool IsIn(EUnitType unit, EBuddyInvokerUIState state) => Get(unit)?.CurrentState?.StateEnum == state;

    public int Count(EBuddyInvokerUIState state)
    {
        int count = 0;
        for (var unit = EUnitType.Buddy1; unit <= EUnitType.Buddy3; unit++)
            if (IsIn(unit, state)) count++;
        return count;
    }

    /// <summary>False when it may not call one now. What comes of the call is told later.</summary>
    public bool InvokeBuddy(EUnitType unit, Vector3 position)
    {
        if (unit is not (EUnitType.Buddy1 or EUnitType.Buddy2 or EUnitType.Buddy3))
        {
            TQLog.Error("Wrong EUnitType given. It should be a buddy");
            return false;
        }
        if (!AllowSpawnBuddy()) return false;
        // One that hits nobody when it comes does its master good.
        bool isForMaster = BuddySkillsInfosRSD.GetConf(FriendlyID.Get(Get(unit)?.Buddy.IDBuddy)) is { EntryAttackType: EAttackRange.None };
        Ask(unit, EBuddyInvokerInput.Invocation, isForMaster ? Avatar.Object.Position : position);
        return true;
    }

    /// <summary>One of several at random, ready or not.</summary>
    public void SpawnRandomBuddyWithType(EBuddyClass buddyClass, Vector3 position)
    {
        var (chosen, count) = (EUnitType.None, 0);
        for (var unit = EUnitType.Buddy1; unit <= EUnitType.Buddy3; unit++)
            if (Get(unit) is { } invoker && PawBrawlHelper.IsBuddyBuddyClass(invoker.Buddy.IDBuddy, buddyClass) && Lehmer.Range(0, ++count) == 0) chosen = unit;
        if (chosen != EUnitType.None) InvokeBuddy(chosen, position);
    }

    /// <summary>The first that is out.</summary>
    public void RecallBuddy()
    {
        for (var unit = EUnitType.Buddy1; unit <= EUnitType.Buddy3; unit++)
        {
            if (!IsIn(unit, EBuddyInvokerUIState.Recall)) continue;
            Ask(unit, EBuddyInvokerInput.Recall, null);
            return;
        }
    }

    /// <summary>Presses the button, whatever the difficulty says. After a call it waits a while before the next.</summary>
    public void Ask(EUnitType unit, EBuddyInvokerInput input, Vector3? position)
    {
        if (Get(unit) is not { } invoker) return;
        Avatar.VoduzController?.BuddyInvokerInput(unit, invoker.Buddy, input, position, onSuccessed: input == EBuddyInvokerInput.Invocation ? OnBuddySpawned : null);
    }

    void OnBuddySpawned()
    {
        BotDifficultyHelper.GetSpawnBuddyCooldown(bot, out float hesitation);
        bot.BotBlackboard.SpawnBuddiesCoolDown = c_Stays + hesitation;
    }

    bool AllowSpawnBuddy() => BotDifficultyHelper.CanSpawnBuddy(bot) && !HasToWait && !PBFTUEManager.IsFirstGameVSBot;
}
