namespace PawBrawl.Match.Rules;

/// <summary>What a player asks of one of his buddies.</summary>
public enum EBuddyInvokerInput { None = -1, Invocation, Recall, Count }
