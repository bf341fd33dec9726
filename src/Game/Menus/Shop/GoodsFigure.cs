using System.Numerics;
using PawBrawl.App.Items;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;
using PawBrawl.Engine.Models;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Match.Stage;
using PawBrawl.UI.Looks;

namespace PawBrawl.Menus.Shop;

/// <summary>Something for sale in its frame, creatures alive: it turns by itself, and as the player's hand wants it.</summary>
public sealed class GoodsFigure : TQBehaviour, IDragBegin, IDrag, IDragEnd
{
    const int c_Layer = 14;
    const float c_Away = 8, c_Room = 1.15f, c_Begin = 24;

    /// <summary>Degrees: in a second, and for each pixel that the pointer moves.</summary>
    const float c_Pace = 30, c_ByHand = 0.6f;

    /// <summary>Seconds.</summary>
    const float c_LongestFrame = 0.05f;

    /// <summary>Where no scene reaches.</summary>
    static readonly Vector3 s_Place = new(0, 800, 0);

    const string c_Weapons = "InLobby/";

    SceneObject? m_Place, m_Model;
    bool m_IsHeld, m_IsSeen, m_HasMoved;

    /// <summary>False for what is only drawn.</summary>
    public bool Show(CatalogItemData item)
    {
        if (World.Options.Headless) return false;
        m_Place = new SceneObject("GoodsFigure") { Position = s_Place };
        m_Model = new SceneObject("Goods", m_Place) { LocalAngles = new(0, c_Begin, 0) };
        bool isThere = Fill(m_Model, item);
        m_Model.SetLayer(c_Layer);
        if (!isThere) (m_Model, m_IsSeen) = (null, true);
        return isThere;
    }

    void IDragBegin.OnDragBegin(PointerEvent e) => m_IsHeld = true;
    void IDragEnd.OnDragEnd(PointerEvent e) => m_IsHeld = false;
    void IDrag.OnDrag(PointerEvent e) => Turn(e.Delta.X * c_ByHand);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_Model == null) return;
        if (!m_IsSeen && m_HasMoved) LookAtIt();
        m_HasMoved = true;
        // It first shows its face, also where its model takes a while and the first pictures too.
        if (m_IsSeen && !m_IsHeld) Turn(c_Pace * MathF.Min(World.Clock.RealDelta, c_LongestFrame));
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        m_Place.Live()?.Destroy();
    }

    static bool Fill(SceneObject model, CatalogItemData item)
    {
        if (ItemModels.CreatureOf(item) is ({ } species, { } skin))
        {
            if (PawBrawlRessourcesHelper.GetBuddyPrefab(species) is not { } creature) return false;
            creature.Copy(model).GetOrAdd<BuddyAvatarSkin>().LoadSkin(skin);
            return true;
        }
        if (item.ContentType == EItemContentType.RangedWeapon)
        {
            if (AssetLoader.LoadAsset<SceneObject>(EBundle.Weapons, c_Weapons + item.FriendlyID) is not { } weapon) return false;
            weapon.Copy(model);
            return true;
        }
        var paint = Paint(ItemModels.ColorOf(item));
        foreach (string part in ItemModels.Of(item).Split('|', StringSplitOptions.RemoveEmptyEntries))
            new SceneObject(part, model).Add<MeshRenderer>(cloth => (cloth.Model, cloth.Materials) = (part, [paint]));
        return model.Children.Count > 0;
    }

    /// <summary>As soon as its model is built: all of it fits, whichever way it turns.</summary>
    void LookAtIt()
    {
        var (toModel, points, pose) = (Invert(m_Model!.WorldMatrix), new List<Vector3>(), new Matrix4x4[ModelMesh.c_MaxBones]);
        foreach (var part in m_Model.GetAll<MeshRenderer>())
        {
            if (part.MeshAt(EModelDetail.Lobby) is not { } mesh) return;
            // A creature holds its head higher than its model at rest does.
            bool isPosed = part.TryPose(mesh, pose);
            points.AddRange(mesh.Positions.Select((p, i) => Vector3.Transform(Vector3.Transform(p, isPosed ? pose[(int)mesh.Skin[i].X] : part.Object.WorldMatrix), toModel)));
        }
        if (points.Count == 0) return;
        Vector3 min = points.Aggregate(Vector3.Min), max = points.Aggregate(Vector3.Max), middle = (min + max) / 2;
        // It turns around itself.
        foreach (var part in m_Model.Children) part.LocalPosition -= middle;
        float wide = 2 * points.Max(p => new Vector2(p.X - middle.X, p.Z - middle.Z).Length()), rise = MathF.Max(max.Y - min.Y, wide) / 4;
        float view = ViewOf(points.ConvertAll(p => p - middle), rise) * c_Room;
        var light = new SceneObject("Sun", m_Place) { LocalAngles = new(38, 150, 0) }.Add<Light>(static sun => sun.Enabled = false);
        var eye = new SceneObject("Eye", m_Place) { Position = s_Place + new Vector3(0, rise, c_Away) };
        eye.LookAt(s_Place);
        var camera = eye.Add<Camera>(c => (c.Clear, c.Background, c.CullingMask, c.FieldOfView, c.Sun, c.Lighting, c.Near, c.Far) =
            (EClear.Color, Color.Parse("22364E00"), 1u << c_Layer, 2 * MathF.Atan(view) / Angles.ToRadians, light, LightingSettingsHelper.Neutral, 0.3f, 30));
        Object.Add<ModelView>(picture => picture.Camera = camera);
        m_IsSeen = true;
    }

    /// <summary>How far from the middle of the picture anything comes while it turns, as the tangent of the angle there. What is near looks larger.</summary>
    /// <param name="rise">The eye stands so much above it.</param>
    static float ViewOf(List<Vector3> points, float rise)
    {
        float tilt = MathF.Atan(rise / c_Away), away = MathF.Sqrt(rise * rise + c_Away * c_Away), view = 0;
        foreach (var point in points)
        {
            float aside = new Vector2(point.X, point.Z).Length();
            // Ahead, behind, and at its side.
            foreach (float ahead in (ReadOnlySpan<float>)[aside, -aside])
                view = MathF.Max(view, MathF.Abs(point.Y * MathF.Cos(tilt) - ahead * MathF.Sin(tilt)) / (away - point.Y * MathF.Sin(tilt) - ahead * MathF.Cos(tilt)));
            view = MathF.Max(view, aside / (away - point.Y * MathF.Sin(tilt)));
        }
        return view;
    }

    /// <param name="hair">None is that of whoever has chosen nothing yet, like his skin.</param>
    static Material Paint(Color? hair)
    {
        Material body = new() { Name = "Body" };
        body.SetColor("_BaseColor", hair ?? Color.Parse("DC551C"));
        body.SetColor("_PrimaryColor", Color.Parse("F5C4AA"));
        body.SetColor("_TeamColor", ItemPhoto.OwnColor);
        return body;
    }

    static Matrix4x4 Invert(Matrix4x4 matrix) => Matrix4x4.Invert(matrix, out var result) ? result : Matrix4x4.Identity;

    void Turn(float degrees) => m_Model!.LocalAngles += new Vector3(0, degrees, 0);
}
