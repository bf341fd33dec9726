namespace PawBrawl.Match.Fighters.Skins;

/// <summary>How an avatar without a configuration is dressed.</summary>
public enum EDebugSkinMode { None, Random }
