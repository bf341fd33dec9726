namespace PawBrawl.Match.Rules;

/// <summary>Places on a character where effects sit.</summary>
public enum ECharacterAnchor { None = -1, Infos, Head, Body, Feet, RightHand, Count }
