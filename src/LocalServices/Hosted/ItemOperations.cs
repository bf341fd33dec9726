/*
 * Registers what a game may change about its player's items: clearing stacks that the catalog does
 * not know, fetching newly given skins, unlocking the starter pack for developers and claiming
 * tutorial rewards. Skins reach new_skins through Inventory.Grant and leave it when they are
 * fetched here. A tutorial claim is marked in tutorial_claims before it is paid, and both belong
 * in one transaction.
 */
using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Content;

namespace PawBrawl.LocalServices.Hosted;

sealed record NewSkins(bool HasUpdates, IReadOnlyList<string> AddedSkins, IReadOnlyList<string> RemovedSkins);
sealed record TutorialRewards(IReadOnlyList<GrantedItem> Rewards);

/// <summary>What the game's API does with a player's items.</summary>
/// <param name="developers">Ids separated by commas; "*" for all.</param>
sealed class ItemOperations(TitleData titleData, Inventory inventory, string developers)
{
    /// <summary>
    /// Blank entries are dropped and the case of letters counts.
    /// </summary>
    readonly HashSet<string> m_Developers = [.. developers.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)];

    public void AddTo(Operations api)
    {
        api.Change("userCheckInventoryItems", call =>
        {
            // The game only proposes stacks; RemoveUnknown deletes one only if the catalog lacks
            // its item.
            foreach (var item in call.Arguments.Records("inventoryItems")) inventory.RemoveUnknown(call.Data, call.Player, item.Text("id"), item.Text("stackId"));
            return true;
        });
        api.Change("checkPlayerNFTSkinsUpdate", call =>
        {
            // Read first, then deleted, so that a skin is announced once for each time it was
            // noted.
            var added = call.Data.List("SELECT friendly_id FROM new_skins WHERE player = ?1", row => row.Text(0), call.Player);
            if (added.Count > 0) call.Data.Run("DELETE FROM new_skins WHERE player = ?1", call.Player);
            return new NewSkins(added.Count > 0, added, []);
        });
        api.Change("metagameUnlockDeveloperPack", call =>
        {
            if (!m_Developers.Contains("*") && !m_Developers.Contains(call.Player)) throw new ApiError("NOT_ALLOWED", "This is for developers.");
            // The row counts as updated even if the pack was unlocked before, so asking again also
            // gives true; false means that there is no such player.
            return call.Data.Run("UPDATE players SET starter_pack = 1 WHERE id = ?1", call.Player) == 1;
        });
        api.Change("ftueClaimRewards", ClaimTutorial);
    }

    /// <summary>A part pays once. Asked again it names the same rewards: the game takes an empty answer for a failure.</summary>
    object ClaimTutorial(PlayerCall call)
    {
        var (type, part) = (call.Arguments.Text("ftueType"), call.Arguments.Text("ftuePart"));
        var entry = titleData.FTUERewards.FirstOrDefault(entry => entry.FTUEType == type && entry.FTUEPart == part)
            ?? throw ApiError.NotFound("This part of the tutorial gives nothing.");
        // The insert is both question and mark: it changes one row the first time and none when
        // the claim is already there. Only the first leads to Grant; later answers are built from
        // the title data and leave the inventory alone.
        var isFirst = call.Data.Run("INSERT OR IGNORE INTO tutorial_claims (player, type, part) VALUES (?1, ?2, ?3)", call.Player, type, part) == 1;
        return new TutorialRewards(isFirst
            ? inventory.Grant(call.Data, call.Player, entry.Rewards)
            : [.. entry.Rewards.Select(reward => new GrantedItem(reward.FriendlyId, BackendInventoryItem.c_DefaultStack, reward.Amount, null))]);
    }
}
