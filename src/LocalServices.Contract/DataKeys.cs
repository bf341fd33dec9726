namespace PawBrawl.Backend.Hosted;

/// <summary>Keys of what is kept for a player that both sides read.</summary>
public static class DataKeys
{
    /// <summary>The game writes them, in public.</summary>
    public const string c_BuddiesTeam = "BuddiesTeam", c_FashionLoadout = "FashionLoadout";

    /// <summary>Only the services write them. Those of the account are missing for a guest.</summary>
    public const string c_AccountId = "TARVO_USER_ID", c_AccountName = "TARVO_USER_NAME", c_IsVerified = "TARVO_IS_ACCOUNT_VERIFIED", c_IsBound = "TARVO_IS_ACCOUNT_BOUND",
        c_ReferralCode = "TARVO_REFERRAL_CODE",
        c_BattleCount = "BattleCount", c_Rating = "Rating", c_StarterPack = "StarterPackUnlocked";

    /// <summary>The rating as if he had lost nothing by leaving bots: his rivals are as good as that.</summary>
    public const string c_Strength = "Strength";
}
