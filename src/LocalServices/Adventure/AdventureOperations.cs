using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Content;
using PawBrawl.LocalServices.Hosted;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Adventure;

sealed record Advancement(int Cycle, int PreviousCycle, int Step, int PreviousStep, IReadOnlyList<GrantedItem> Rewards);
sealed record CycleRewards(int Cycle, int PreviousCycle, int Step, int PreviousStep, IEnumerable<StepReward> Rewards);

/// <summary>
/// The board: battles earn steps, and every step gives something. A walk never passes the last step of a cycle; the next one
/// begins at step 0 of the new cycle, because the game only walks upwards.
/// </summary>
sealed class AdventureOperations(AdventureEconomy rules, Inventory inventory)
{
    public void AddTo(Operations api)
    {
        api.Change("adventureAdvanceStep", Advance);
        api.Ask("adventureGetAllCycleRewards", call =>
        {
            var (cycle, step, _) = Place(call.Data, call.Player);
            return new CycleRewards(cycle, cycle, step, step, BoardOf(cycle));
        });
    }

    object Advance(PlayerCall call)
    {
        var (cycle, step, pending) = Place(call.Data, call.Player);
        if (pending == 0) return new Advancement(cycle, cycle, step, step, []);
        if (step >= rules.StepsPerCycle) (cycle, step) = (cycle + 1, 0);

        var reached = Math.Min(step + pending, rules.StepsPerCycle);
        call.Data.Run("UPDATE players SET adventure_cycle = ?2, adventure_step = ?3, adventure_pending = ?4 WHERE id = ?1",
            call.Player, cycle, reached, pending - (reached - step));
        var rewards = BoardOf(cycle)[step..reached].Select(reward => inventory.PayOwned(call.Data, call.Player, new(reward.FriendlyId, reward.Amount)));
        return new Advancement(cycle, cycle, reached, step, inventory.Grant(call.Data, call.Player, rewards));
    }

    StepReward[] BoardOf(int cycle) => [.. Enumerable.Range(1, rules.StepsPerCycle).Select(step =>
        rules.Rewards.Where(reward => reward.Step == step && (reward.Cycle ?? cycle) == cycle).MaxBy(reward => reward.Cycle.HasValue)
        ?? new StepReward(rules.OtherSteps.FriendlyId, rules.OtherSteps.Amount, step))];

    static (int Cycle, int Step, int Pending) Place(Database data, string player) =>
        data.First("SELECT adventure_cycle, adventure_step, adventure_pending FROM players WHERE id = ?1", row => (row.Int(0), row.Int(1), row.Int(2)), player);
}
