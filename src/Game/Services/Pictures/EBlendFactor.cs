namespace PawBrawl.Services.Pictures;

/// <summary>What a colour is multiplied by when two pictures are blended.</summary>
public enum EBlendFactor { Zero, One, SrcColor, InvSrcColor, SrcAlpha, InvSrcAlpha, DestAlpha, InvDestAlpha, DestColor, InvDestColor, SrcAlphaSat }
