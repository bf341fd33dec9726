using PawBrawl.Engine.Content;
using StbImageSharp;
using StbImageWriteSharp;

namespace PawBrawl.Engine.Graphics;

/// <summary>Pictures as PNG and JPEG files. Works without a window and on any thread.</summary>
public static class ImageFile
{
    /// <summary>Pixels of the longest side that is read: a small file may claim to unfold into gigabytes.</summary>
    public const int c_LargestSide = 8192;

    const int c_JpegQuality = 75;

    /// <summary>None when the bytes are no picture, a damaged one or one that is too large.</summary>
    public static Texture? Decode(byte[] bytes)
    {
        try
        {
            using var file = new MemoryStream(bytes);
            if (ImageInfo.FromStream(file) is not { Width: > 0 and <= c_LargestSide, Height: > 0 and <= c_LargestSide }) return null;
            var image = ImageResult.FromMemory(bytes, StbImageSharp.ColorComponents.RedGreenBlueAlpha);
            return new(image.Width, image.Height, image.Data);
        }
        catch (Exception e) when (e is InvalidOperationException or ArgumentException or IndexOutOfRangeException or EndOfStreamException)
        {
            return null;
        }
    }

    public static byte[] EncodePng(Texture picture)
    {
        using var file = new MemoryStream();
        new ImageWriter().WritePng(picture.Pixels, picture.Width, picture.Height, StbImageWriteSharp.ColorComponents.RedGreenBlueAlpha, file);
        return file.ToArray();
    }

    /// <summary>Opacity is lost.</summary>
    public static byte[] EncodeJpeg(Texture picture)
    {
        using var file = new MemoryStream();
        new ImageWriter().WriteJpg(picture.Pixels, picture.Width, picture.Height, StbImageWriteSharp.ColorComponents.RedGreenBlueAlpha, file, c_JpegQuality);
        return file.ToArray();
    }

    /// <summary>The picture in another size, blended between its pixels.</summary>
    public static Texture Resize(Texture picture, int width, int height)
    {
        var resized = new Texture(width, height) { Name = picture.Name, Filter = picture.Filter, Wrap = picture.Wrap };
        for (var y = 0; y < height; y++)
        {
            var (top, bottom, down) = Between(y, height, picture.Height);
            for (var x = 0; x < width; x++)
            {
                var (left, right, across) = Between(x, width, picture.Width);
                for (var channel = 0; channel < 4; channel++)
                {
                    float At(int px, int py) => picture.Pixels[(py * picture.Width + px) * 4 + channel];
                    var above = float.Lerp(At(left, top), At(right, top), across);
                    var below = float.Lerp(At(left, bottom), At(right, bottom), across);
                    resized.Pixels[(y * width + x) * 4 + channel] = (byte)(float.Lerp(above, below, down) + .5f);
                }
            }
        }
        return resized;
    }

    /// <summary>The two old pixels that a new one lies between, and how far it is from the first.</summary>
    static (int First, int Second, float Share) Between(int at, int count, int oldCount)
    {
        var place = Math.Clamp((at + .5f) * oldCount / count - .5f, 0, oldCount - 1);
        var first = (int)place;
        return (first, Math.Min(first + 1, oldCount - 1), place - first);
    }
}

public sealed class PngReader : IAssetReader
{
    public string Extension => ".png";
    public Type AssetType => typeof(Texture);
    public object Read(AssetFile file) => ImageFile.Decode(file.ReadBytes()) is { } picture ? picture : throw new ContentException(0, "this is no picture");
}

public sealed class JpegReader : IAssetReader
{
    public string Extension => ".jpg";
    public Type AssetType => typeof(Texture);
    public object Read(AssetFile file) => ImageFile.Decode(file.ReadBytes()) is { } picture ? picture : throw new ContentException(0, "this is no picture");
}
