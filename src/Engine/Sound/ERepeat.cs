namespace PawBrawl.Engine.Sound;

/// <summary>What a sound does at its end. Loops and music go on by themselves, others end.</summary>
public enum ERepeat { AsWritten, Never, Always }
