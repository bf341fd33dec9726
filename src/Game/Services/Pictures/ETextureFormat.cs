namespace PawBrawl.Services.Pictures;

/// <summary>Formats that tools ask for. Pictures hold four bytes a pixel here whatever is asked; one without opacity is filled.</summary>
public enum ETextureFormat { RGB24 = 3, ARGB32 = 5, DXT1 = 10, DXT5 = 12 }
