using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Models;

namespace PawBrawl.UI.Looks;

/// <summary>
/// Shows a model on the image beside it: taken once in a small studio of its own, as large as fits. Clothes, weapons and
/// creatures need no drawn pictures this way.
/// </summary>
public sealed class ItemPhoto : Component
{
    const int c_Layer = 31;
    const float c_Apart = 12;

    /// <summary>Taken so much finer than it is shown.</summary>
    const int c_Finer = 3;

    /// <summary>Of scarves and collars outside of matches: what stands in menus is the player's.</summary>
    public static readonly Color OwnColor = Color.Parse("2E9BFF");

    static readonly Dictionary<string, Sprite> s_Taken = [];
    static readonly Queue<ItemPhoto> s_Waiting = new();
    static ItemPhoto? s_Taking;
    static int s_Studios;

    SceneObject? m_Studio;
    Color? m_Color;
    readonly List<MeshRenderer> m_Parts = [];

    /// <summary>Addresses of the recipes, joined by a bar.</summary>
    public string Models { get; set; } = "";

    /// <summary>Degrees: 0 sees the front.</summary>
    public float Yaw { get; set; } = 24;
    public float Pitch { get; set; } = 10;

    /// <summary>Above 1 it comes nearer.</summary>
    public float Zoom { get; set; } = 1;

    public Color BaseColor { get; set; } = Color.Parse("DC551C");
    public Color SkinColor { get; set; } = Color.Parse("F5C4AA");
    public Color TeamColor { get; set; } = OwnColor;

    string Key => $"{Models} {Yaw} {Pitch} {Zoom} {BaseColor} {SkinColor} {TeamColor} {Pixels}";

    /// <summary>As large as it is seen.</summary>
    int Pixels
    {
        get
        {
            var area = Get<Area>()!;
            return Math.Clamp((int)(MathF.Min(area.Width, area.Height) * (area.Canvas.Live()?.ScaleFactor ?? 1)), 48, 680);
        }
    }

    protected override void OnStart()
    {
        if (Models.Length == 0) return;
        if (s_Taken.TryGetValue(Key, out var taken)) Show(taken);
        else
        {
            // Nothing is seen until there is a picture.
            (m_Color, Get<Image>()!.Color) = (Get<Image>()!.Color, Color.Clear);
            s_Waiting.Enqueue(this);
        }
    }

    protected override void OnUpdate()
    {
        if (s_Taking == null || s_Taking.IsDestroyed)
        {
            s_Taking = null;
            while (s_Taking == null && s_Waiting.TryDequeue(out var next))
                if (next != null && !next.IsDestroyed) s_Taking = next;
            s_Taking.Live()?.Build();
        }
        // Taken here and not by its own image, which may be switched off while others wait for the same picture.
        s_Taking.Live()?.Take();
    }

    protected override void OnDestroyed()
    {
        m_Studio.Live()?.Destroy();
        Uncover();
    }

    void Build()
    {
        if (s_Taken.TryGetValue(Key, out var taken)) { Finish(taken); return; }
        m_Studio = new SceneObject("Studio " + Models) { Position = new(++s_Studios % 50 * c_Apart, -900, 0), Layer = c_Layer };
        foreach (string model in Models.Split('|'))
        {
            var part = new SceneObject(model, m_Studio) { Layer = c_Layer, LocalPosition = Vector3.Zero };
            Material body = new() { Name = "Body" };
            body.SetColor("_BaseColor", BaseColor);
            body.SetColor("_PrimaryColor", SkinColor);
            body.SetColor("_TeamColor", TeamColor);
            m_Parts.Add(part.Add<MeshRenderer>(r => (r.Model, r.Materials) = (model, [body])));
        }
    }

    void Take()
    {
        if (m_Studio == null || m_Parts.Count == 0) return;
        var meshes = new List<ModelMesh>();
        foreach (var part in m_Parts)
        {
            if (part.MeshAt(EModelDetail.Lobby) is not { } mesh) return;
            meshes.Add(mesh);
        }
        var sun = new SceneObject("Sun", m_Studio) { LocalAngles = new(38, 180 + Yaw - 34, 0) };
        var light = sun.Add<Light>(l => l.Enabled = false);
        var eye = new SceneObject("Eye", m_Studio) { LocalAngles = new(Pitch, 180 + Yaw, 0) };
        // As large as it can be seen from there.
        Vector3 min = new(99), max = new(-99), right = eye.Right, up = eye.Up, forward = eye.Forward;
        foreach (var mesh in meshes)
            foreach (var p in mesh.Positions)
            {
                var seen = new Vector3(Vector3.Dot(p, right), Vector3.Dot(p, up), Vector3.Dot(p, forward));
                (min, max) = (Vector3.Min(min, seen), Vector3.Max(max, seen));
            }
        const float c_View = 16;
        float reach = MathF.Max(max.X - min.X, max.Y - min.Y) / 2 * 1.1f / Zoom;
        var middle = (min + max) / 2;
        float distance = reach / MathF.Tan(c_View / 2 * MathF.PI / 180) + (max.Z - min.Z) / 2;
        eye.Position = m_Studio.Position + right * middle.X + up * middle.Y + forward * (middle.Z - distance);
        int pixels = Pixels;
        var picture = new TargetTexture(pixels * c_Finer, pixels * c_Finer);
        var camera = eye.Add<Camera>(c =>
        {
            (c.Enabled, c.FieldOfView, c.Clear, c.Background, c.CullingMask) = (false, c_View, EClear.Color, Color.Parse("22364E00"), 1u << c_Layer);
            (c.Near, c.Far, c.Sun, c.Target, c.Lighting) = (0.1f, 60, light, picture, new Engine.Graphics.Lighting());
        });
        camera.Render();
        m_Parts.Clear();
        float outline = Math.Clamp(1 + pixels * 0.011f, 1.6f, 3.2f);
        picture.Read(async taken =>
        {
            // Not at once: a camera that loses its picture while a frame is drawn draws onto the screen.
            World.Routines.After(0.1f, picture.Release);
            var cut = await Task.Run(() => Cutout.Make(taken, c_Finer, outline));
            if (this != null) Finish(new Sprite(Models, cut));
        });
    }

    void Finish(Sprite sprite)
    {
        s_Taken[Key] = sprite;
        Show(sprite);
        m_Studio.Live()?.Destroy(1.5f);
        m_Studio = null;
        s_Taking = null;
    }

    void Show(Sprite sprite)
    {
        var image = Get<Image>()!;
        (image.Sprite, image.KeepsShape) = (sprite, true);
        Uncover();
        ReceivesUpdates = false;
    }

    /// <summary>Also for whatever the image shows instead, when nobody waits for the picture any more.</summary>
    void Uncover()
    {
        if (m_Color is { } color && Get<Image>().Live() is { } image) image.Color = color;
        m_Color = null;
    }
}
