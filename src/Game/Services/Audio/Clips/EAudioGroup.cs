namespace PawBrawl.Services.Audio.Clips;

/// <summary>The usual keys of groups.</summary>
public enum EAudioGroup { Music, Ambient, AmbientFX, SFX, MenuFX, Count }
