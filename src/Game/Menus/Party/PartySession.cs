namespace PawBrawl.Menus.Party;

/// <summary>A party's session as its members know it.</summary>
public sealed record PartySession(string Name, string Region, IReadOnlyDictionary<string, int> Properties);
