namespace PawBrawl.Services.Input;

/// <summary>The hand, or the side of a stick.</summary>
public enum EHandleType { Left, Handheld = 0, Right, Count }
