using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Models;

namespace PawBrawl.UI.Looks;

/// <summary>
/// The small place on a name card: models before a sky. It is photographed once, when somebody first sees the card. The template
/// UI/NameCards has one for each card, by its friendly id.
/// </summary>
public sealed class CardView : Component
{
    const int c_Layer = 30, c_Wide = 604, c_High = 264;
    const float c_Apart = 60, c_Depth = -1500, c_FieldOfView = 15, c_Far = 60, c_Away = 12;
    const string c_Folder = "UI/NameCards/";

    static readonly Dictionary<string, Sprite> s_Taken = [];
    static readonly Dictionary<string, CardView> s_Waiting = [];
    static int s_Places;

    readonly List<(Image Image, bool IsSquare)> m_Images = [];
    readonly Material m_Sky = new() { Shader = "Sky" };
    bool m_IsTaken;

    /// <summary>Of the sky, from the horizon up, and around its sun.</summary>
    public Color Low { get; set; }
    public Color Middle { get; set; }
    public Color High { get; set; }
    public Color Glow { get; set; }
    public float Rays { get; set; }

    /// <summary>The picture comes as soon as it is there. A card without a place keeps what the image has.</summary>
    /// <param name="isSquare">Only the middle of it, for small frames.</param>
    public static void Show(string card, Image image, bool isSquare = false)
    {
        if (s_Taken.TryGetValue(card, out var sprite)) image.Sprite = Cut(sprite, isSquare);
        else if (!s_Waiting.TryGetValue(card, out var view) || view == null)
        {
            if (World.Assets.Load<SceneObject>(c_Folder + card) is not { } template) return;
            view = s_Waiting[card] = template.Copy(new Vector3(++s_Places * c_Apart, c_Depth, 0), Quaternion.Identity, keepName: true).Get<CardView>()!;
            view.m_Images.Add((image, isSquare));
        }
        else view.m_Images.Add((image, isSquare));
    }

    protected override void OnCreate()
    {
        World.Scenes.Keep(Object);
        Object.SetLayer(c_Layer);
        foreach (var (name, color) in (ReadOnlySpan<(string, Color)>)[("_Low", Low), ("_Middle", Middle), ("_High", High), ("_Glow", Glow)]) m_Sky.SetColor(name, color);
        foreach (var (name, value) in (ReadOnlySpan<(string, float)>)[("_SunX", 0.5f), ("_SunY", 0.5f), ("_Rays", Rays)]) m_Sky.SetFloat(name, value);
    }

    protected override void OnUpdate()
    {
        if (m_IsTaken || Object.GetAll<MeshRenderer>().Exists(static model => model.MeshAt(EModelDetail.Lobby) == null)) return;
        m_IsTaken = true;
        var sun = new SceneObject("Sun", Object) { LocalAngles = new(40, 150, 0) }.Add<Light>(light => light.Enabled = false);
        var picture = new TargetTexture(c_Wide, c_High);
        var camera = new SceneObject("Eye", Object) { LocalPosition = new(0, 0, c_Away), LocalAngles = new(0, 180, 0) }.Add<Camera>(eye =>
            (eye.Enabled, eye.FieldOfView, eye.CullingMask, eye.Sun, eye.Target, eye.Lighting, eye.Far) = (false, c_FieldOfView, 1u << c_Layer, sun, picture, new Engine.Graphics.Lighting { SkyBox = m_Sky }, c_Far));
        camera.Render();
        picture.Read(taken =>
        {
            // Not at once: a camera that loses its picture while a frame is drawn draws onto the screen.
            World.Routines.After(0.1f, picture.Release);
            var sprite = s_Taken[Object.Name] = new Sprite(Object.Name, taken);
            s_Waiting.Remove(Object.Name);
            foreach (var (image, isSquare) in m_Images)
                if (image) image.Sprite = Cut(sprite, isSquare);
            Object.Destroy();
        });
    }

    static Sprite Cut(Sprite card, bool isSquare)
    {
        var all = card.Part;
        return isSquare ? new(card.Name, card.Texture!, new Rect(all.X + (all.Width - all.Height) / 2, all.Y, all.Height, all.Height)) : card;
    }
}
