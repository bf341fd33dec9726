namespace PawBrawl.Match.Fighters.Buddies.Invoking;

/// <summary>What a player asks of one of his buddies.</summary>
public enum EBuddyInvokerInput { None = -1, Invocation, Recall, Count }
