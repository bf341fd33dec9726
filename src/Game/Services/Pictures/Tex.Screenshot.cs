using PawBrawl.Engine.Graphics;
using PawBrawl.Services.Input;

namespace PawBrawl.Services.Pictures;

/// <summary>Pictures of what a camera sees.</summary>
public static partial class Tex
{
    /// <summary>What one camera sees, without the interface, turned upright for how the device is held.</summary>
    /// <param name="done">Called once the picture is there, after the next drawing. Until then it is empty.</param>
    public static Texture Screenshot(Camera camera, EDeviceOrientation orientation, Action<Texture>? done = null)
    {
        var size = Visuals.Current.ScreenSize;
        var target = new TargetTexture((int)size.X, (int)size.Y);
        bool isUpright = orientation is EDeviceOrientation.Portrait or EDeviceOrientation.PortraitUpsideDown;
        var taken = isUpright ? new Texture(target.Width, target.Height) : new Texture(target.Height, target.Width);

        // A copy of the camera, so that the screen goes on showing what it shows.
        var eye = new SceneObject("Screenshot") { Position = camera.Object.Position, Rotation = camera.Object.Rotation };
        var copy = eye.Add<Camera>(c =>
        {
            (c.Enabled, c.Target, c.FieldOfView, c.Orthographic, c.OrthographicSize) = (false, target, camera.FieldOfView, camera.Orthographic, camera.OrthographicSize);
            (c.Near, c.Far, c.CullingMask, c.Clear, c.Background) = (camera.Near, camera.Far, camera.CullingMask, camera.Clear, camera.Background);
            (c.Lighting, c.Sun) = (camera.Lighting, camera.Sun);
        });
        copy.Render();
        target.Read(picture =>
        {
            var pixels = Array.ConvertAll(GetPixels(picture), static pixel => pixel with { A = 1 });
            SetPixels(taken, Turn(pixels, picture.Width, picture.Height, orientation));
            taken.Apply();
            eye.Destroy();
            target.Release();
            done?.Invoke(taken);
        });
        return taken;
    }

    /// <summary>The pixels of a screen as they lie when the device is held that way. On its side, width and height change places.</summary>
    public static Color[] Turn(Color[] pixels, int width, int height, EDeviceOrientation orientation)
    {
        var turned = new Color[pixels.Length];
        for (int j = 0; j < height; j++)
            for (int i = 0; i < width; i++)
                turned[orientation switch
                {
                    EDeviceOrientation.Portrait => i + width * j,
                    EDeviceOrientation.PortraitUpsideDown => width - 1 - i + width * (height - 1 - j),
                    EDeviceOrientation.LandscapeLeft => j + height * (width - 1 - i),
                    _ => height - 1 - j + height * i,
                }] = pixels[i + width * j];
        return turned;
    }
}
