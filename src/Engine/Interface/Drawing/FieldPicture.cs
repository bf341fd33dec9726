namespace PawBrawl.Engine.Interface.Drawing;

/// <summary>
/// Distances to the edge of a shape, one byte a texel: 128 on the edge, more inside. X and Y lead from the shape's origin
/// to the upper left corner, y down, in texels.
/// </summary>
public sealed record FieldPicture(int Width, int Height, float X, float Y, byte[] Pixels)
{
    public static readonly FieldPicture Empty = new(0, 0, 0, 0, []);

    /// <param name="distance">Below 0 inside, in the same unit as the range.</param>
    public static byte Encode(float distance, float range) => (byte)Math.Clamp(127.5f - distance / range * 127.5f + 0.5f, 0, 255);

    /// <summary>Without the empty rows and columns around.</summary>
    public FieldPicture Trim()
    {
        int left = Width, top = Height, right = -1, bottom = -1;
        for (int y = 0; y < Height; y++)
            for (int x = 0; x < Width; x++)
            {
                if (Pixels[y * Width + x] == 0) continue;
                (left, right) = (Math.Min(left, x), Math.Max(right, x));
                (top, bottom) = (Math.Min(top, y), Math.Max(bottom, y));
            }
        if (right < 0) return Empty;
        int width = right - left + 1, height = bottom - top + 1;
        var pixels = new byte[width * height];
        for (int y = 0; y < height; y++) Array.Copy(Pixels, (top + y) * Width + left, pixels, y * width, width);
        return new FieldPicture(width, height, X + left, Y + top, pixels);
    }
}
