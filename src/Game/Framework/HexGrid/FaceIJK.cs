namespace PawBrawl.Framework.HexGrid;

/// <summary>A cell's place on one of the globe's twenty faces, counted from the face's centre.</summary>
public readonly record struct FaceIJK(int Face, CoordIJK Coord);
