using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Content;
using PawBrawl.LocalServices.Hosted;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Adventure;

sealed record Advancement(int Cycle, int PreviousCycle, int Step, int PreviousStep, IReadOnlyList<GrantedItem> Rewards);
sealed record CycleRewards(int Cycle, int PreviousCycle, int Step, int PreviousStep, IReadOnlyList<StepReward> Rewards);

/// <summary>
/// The board: battles earn steps, and every step gives something. A walk never passes the last step of a cycle; the next one
/// begins at step 0 of the new cycle, because the game only walks upwards. It is told again until the game has asked for its board:
/// the answer may have been lost.
/// </summary>
sealed class AdventureOperations(AdventureEconomy rules, Inventory inventory)
{
    /// <param name="Gifts">What each of its steps has given.</param>
    sealed record Walk(Advancement Told, StepReward[] Gifts);

    public void AddTo(Operations api)
    {
        api.Change("adventureAdvanceStep", Advance);
        api.Change("adventureGetAllCycleRewards", call =>
        {
            var (cycle, step, _, last) = Place(call.Data, call.Player);
            if (last != null) call.Data.Run("UPDATE players SET adventure_untold = NULL WHERE id = ?1", call.Player);
            return new CycleRewards(cycle, cycle, step, step, [.. BoardOf(cycle).Select(gift => last?.Gifts.FirstOrDefault(given => given.Step == gift.Step) ?? (gift.Step > step ? Pay(call, gift) : gift))]);
        });
    }

    object Advance(PlayerCall call)
    {
        var (cycle, step, pending, last) = Place(call.Data, call.Player);
        if (last != null) return last.Told;
        if (pending == 0) return new Advancement(cycle, cycle, step, step, []);
        if (step >= rules.StepsPerCycle) (cycle, step) = (cycle + 1, 0);

        var reached = Math.Min(step + pending, rules.StepsPerCycle);
        StepReward[] gifts = [.. BoardOf(cycle)[step..reached].Select(gift => Pay(call, gift))];
        var told = new Advancement(cycle, cycle, reached, step, inventory.Grant(call.Data, call.Player, gifts.Select(gift => new Reward(gift.FriendlyId, gift.Amount))));
        call.Data.Run("UPDATE players SET adventure_cycle = ?2, adventure_step = ?3, adventure_pending = ?4, adventure_untold = ?5 WHERE id = ?1",
            call.Player, cycle, reached, pending - (reached - step), StoredJson.Write(new Walk(told, gifts)));
        return told;
    }

    StepReward Pay(PlayerCall call, StepReward gift)
    {
        var (item, amount) = inventory.PayOwned(call.Data, call.Player, new(gift.FriendlyId, gift.Amount));
        return gift with { FriendlyId = item, Amount = amount };
    }

    StepReward[] BoardOf(int cycle) => [.. Enumerable.Range(1, rules.StepsPerCycle).Select(step =>
        rules.Rewards.Where(reward => reward.Step == step && (reward.Cycle ?? cycle) == cycle).MaxBy(reward => reward.Cycle.HasValue)
        ?? new StepReward(rules.OtherSteps.FriendlyId, rules.OtherSteps.Amount, step))];

    static (int Cycle, int Step, int Pending, Walk? Last) Place(Database data, string player) =>
        data.First("SELECT adventure_cycle, adventure_step, adventure_pending, adventure_untold FROM players WHERE id = ?1",
            row => (row.Int(0), row.Int(1), row.Int(2), row.OptionalText(3) is { } last ? StoredJson.Read<Walk>(last) : null), player);
}
