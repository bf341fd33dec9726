namespace PawBrawl.Menus.Party;

/// <summary>What keeps the others from the party, for who has left their match early.</summary>
enum EPartyDelay { None, Match, Results }
