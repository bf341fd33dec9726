namespace PawBrawl.Engine.Graphics;

public enum ETextureFilter { Smooth, Nearest }
public enum ETextureWrap { Clamp, Repeat }

/// <summary>A picture as plain bytes, four a pixel (red, green, blue, opacity), top row first.</summary>
public class Texture : EngineObject
{
    public Texture(int width, int height, byte[]? pixels = null)
    {
        if (width <= 0 || height <= 0) throw new ArgumentException($"A picture cannot be {width} x {height}.");
        (Width, Height, Pixels) = (width, height, pixels ?? new byte[width * height * 4]);
        if (Pixels.Length != width * height * 4) throw new ArgumentException($"{Pixels.Length} bytes do not fill {width} x {height} pixels.");
    }

    protected Texture(int width, int height, bool drawnInto) => (Width, Height, Pixels) = (width, height, drawnInto ? [] : new byte[width * height * 4]);

    public string Name { get; set; } = "";
    public int Width { get; }
    public int Height { get; }

    /// <summary>Call <see cref="Apply"/> after changing them.</summary>
    public byte[] Pixels { get; }

    public ETextureFilter Filter { get; set; }
    public ETextureWrap Wrap { get; set; }

    /// <summary>Grows with every change; whoever shows the picture uploads it again then.</summary>
    public int Version { get; private set; }

    public void Apply() => Version++;

    public Color this[int x, int y]
    {
        get
        {
            int i = (y * Width + x) * 4;
            return new(Pixels[i] / 255f, Pixels[i + 1] / 255f, Pixels[i + 2] / 255f, Pixels[i + 3] / 255f);
        }
        set
        {
            int i = (y * Width + x) * 4;
            (Pixels[i], Pixels[i + 1], Pixels[i + 2], Pixels[i + 3]) = (Byte(value.R), Byte(value.G), Byte(value.B), Byte(value.A));
        }
    }

    /// <summary>Frees what the window holds of it. Showing it afterwards shows nothing.</summary>
    public void Release() => IsDestroyed = true;

    static byte Byte(float v) => (byte)(Math.Clamp(v, 0, 1) * 255 + 0.5f);
}

/// <summary>A picture that cameras draw into. It exists in the window only; without one it stays empty.</summary>
public sealed class TargetTexture(int width, int height) : Texture(width, height, drawnInto: true)
{
    /// <summary>Calls back with a copy of the picture, in bytes, after the next drawing.</summary>
    public void Read(Action<Texture> done) => Visuals.Current.Reads.Add((this, done));
}
