/*
 * Names the kind of party that IParties.JoinParty is to enter.
 */
namespace PawBrawl.Online.Parties;

public enum EPartyType { None, Squad, PrivateRoom }
