using System.Numerics;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Looks;

/// <summary>
/// Plays the picture of its image as a living model: whoever changes the picture changes the act. The picture's name is
/// the character, or with one set, the face and clip that it shows.
/// </summary>
[Requires(typeof(Image))]
public sealed class Performer : Component
{
    const int c_Layer = 14;
    const float c_Away = 6;
    static int s_Count;

    SceneObject? m_Place, m_Model;
    string m_Shown = "";
    float m_Rested;

    /// <summary>Address of a character whose faces and clips are named like the pictures.</summary>
    public string Of { get; set; } = "";
    /// <summary>Played now and then by a character that has no faces.</summary>
    public string Act { get; set; } = "";
    /// <summary>Seconds from one start to the next; at 0 it never stops.</summary>
    public float Rest { get; set; } = 5;
    public float Turn { get; set; }
    /// <summary>How much of the world is seen from top to bottom, from this height on.</summary>
    public float Tall { get; set; } = 2;
    public float From { get; set; }

    protected override void OnStart()
    {
        m_Place = new SceneObject("Performer") { Position = new(s_Count++ % 60 * 40, 400, 0) };
        var sun = new SceneObject("Sun", m_Place) { LocalAngles = new(38, 150, 0) };
        sun.Add<Light>(l => l.Enabled = false);
        var eye = new SceneObject("Eye", m_Place) { Position = m_Place.Position + new Vector3(0, From + Tall / 2 + 0.25f, c_Away) };
        eye.LookAt(m_Place.Position + new Vector3(0, From + Tall / 2, 0));
        var camera = eye.Add<Camera>(c => (c.Clear, c.Background, c.CullingMask, c.FieldOfView, c.Sun, c.Lighting, c.Near, c.Far) =
            (EClear.Color, Color.Parse("22364E00"), 1u << c_Layer, 2 * MathF.Atan(Tall / 2 / c_Away) * 180 / MathF.PI, sun.Get<Light>(), LightingSettingsHelper.Neutral, 0.3f, 30));
        var view = new SceneObject("Live", Object);
        view.Add<Area>(a => (a.AnchorMin, a.AnchorMax, a.SizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero));
        view.Add<ModelView>(v => (v.CatchesPointer, v.Camera) = (false, camera));
        Get<Image>()!.Color = Color.Clear;
    }

    protected override void OnUpdate()
    {
        string name = Get<Image>()!.Sprite?.Name ?? "";
        m_Rested += World.Clock.RealDelta;
        if (name == m_Shown && Act.Length > 0 && m_Rested > MathF.Max(Rest, 0.5f)) (m_Shown, m_Rested) = ("", 0);
        if (name == m_Shown || name.Length == 0) return;
        m_Shown = name;
        if (m_Model == null || Of.Length == 0 && m_Model.Name != name) Take(Of.Length > 0 ? Of : $"Characters/{name}/{name}");
        if (m_Model.Live()?.Find("Face") is { } faces)
            foreach (var face in faces.Children) face.SetActive(face.Name == name);
        if (Of.Length > 0 || Act.Length > 0) m_Model.Live()?.Get<Animator>()?.SetTrigger(Of.Length > 0 ? name : Act);
    }

    protected override void OnDestroyed() => m_Place.Live()?.Destroy();

    void Take(string address)
    {
        m_Model.Live()?.Destroy();
        m_Model = World.Assets.Load<SceneObject>(address)?.Copy(m_Place);
        if (m_Model == null) return;
        m_Model.LocalAngles = new(0, Turn, 0);
        m_Model.Find("Weapon")?.SetActive(false);
        foreach (var renderer in m_Model.GetAll<MeshRenderer>(true)) renderer.Material.SetColor("_TeamColor", ItemPhoto.OwnColor);
        m_Model.SetLayer(c_Layer);
    }
}
