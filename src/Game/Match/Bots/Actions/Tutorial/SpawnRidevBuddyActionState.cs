using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Bots.Actions.Tutorial;

/// <summary>Calls a Ridev once, whoever is in its team, and tries until it comes. Then the lesson no longer asks for it.</summary>
public sealed class SpawnRidevBuddyActionState(VoduzBotFTUEApp bot) : SpawnBuddyBaseActionState(bot, EBotAction.SpawnHarvestBuddy)
{
    const float c_Above = 5;

    bool m_HasSpawned;

    protected override void Spawn()
    {
        if (m_HasSpawned || VoduzBotNetworker.VoduzController is not { } controller) return;
        controller.BuddyInvokerInput(EUnitType.Buddy1, new BuddySlot(nameof(EBuddy.Ridev)), EBuddyInvokerInput.Invocation, VoduzBotNetworker.Object.Position + c_Above * Vector3.UnitY,
            onSuccessed: OnSpawnSuccessed);
    }

    void OnSpawnSuccessed()
    {
        m_HasSpawned = true;
        bot.AvailableMission.Remove(EBotMissionState.FTUESummonRidevOnce);
    }
}
