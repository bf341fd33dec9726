namespace PawBrawl.Match.Rules;

/// <summary>What an avatar can do with one of its buddies: call it, take it back, or wait. While it walks home nobody can do anything.</summary>
public enum EBuddyInvokerUIState { None = -1, Invocation, Recall, CoolDown, KO, Inactive, Count }
