using System.Numerics;
using PawBrawl.App.Items;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;
using PawBrawl.Engine.Models;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Match.Tools;
using PawBrawl.UI.Looks;

namespace PawBrawl.Menus.Shop;

/// <summary>A creature for sale, alive in its frame: it turns by itself, and as the player's hand wants it.</summary>
public sealed class GoodsFigure : TQBehaviour, IDragBegin, IDrag, IDragEnd
{
    const int c_Layer = 14;
    const float c_Away = 8, c_Room = 1.15f, c_Begin = 24;

    /// <summary>Degrees: in a second, and for each pixel that the pointer moves.</summary>
    const float c_Pace = 30, c_ByHand = 0.6f;

    /// <summary>Where no scene reaches.</summary>
    static readonly Vector3 s_Place = new(0, 800, 0);

    SceneObject? m_Place, m_Model;
    bool m_IsHeld, m_IsSeen;

    /// <summary>False for what is no creature.</summary>
    public bool Show(CatalogItemData item)
    {
        if (World.Options.Headless || ItemModels.CreatureOf(item) is not ({ } species, { } skin) || PawBrawlRessourcesHelper.LoadBuddyModel(species) is not { } template) return false;
        m_Place = new SceneObject("GoodsFigure") { Position = s_Place };
        m_Model = template.Copy(m_Place);
        m_Model.LocalAngles = new(0, c_Begin, 0);
        m_Model.GetOrAdd<BuddyAvatarSkin>().LoadSkin(skin);
        m_Model.SetLayer(c_Layer);
        return true;
    }

    void IDragBegin.OnDragBegin(PointerEvent e) => m_IsHeld = true;
    void IDragEnd.OnDragEnd(PointerEvent e) => m_IsHeld = false;
    void IDrag.OnDrag(PointerEvent e) => Turn(e.Delta.X * c_ByHand);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_Model == null) return;
        if (!m_IsSeen) LookAtIt();
        if (!m_IsHeld) Turn(c_Pace * World.Clock.RealDelta);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        m_Place.Live()?.Destroy();
    }

    /// <summary>As soon as its model is built: all of it fits, whichever way it turns.</summary>
    void LookAtIt()
    {
        float low = 0, high = 0, wide = 0;
        foreach (var part in m_Model!.GetAll<MeshRenderer>())
        {
            if (part.MeshAt(EModelDetail.Lobby) is not { } mesh) return;
            float scale = part.Object.Scale.Y;
            (low, high) = (MathF.Min(low, mesh.Min.Y * scale), MathF.Max(high, mesh.Max.Y * scale));
            foreach (var p in mesh.Positions) wide = MathF.Max(wide, new Vector2(p.X, p.Z).Length() * scale);
        }
        if (high <= low) return;
        float view = MathF.Max(high - low, 2 * wide) * c_Room;
        var middle = s_Place + new Vector3(0, (low + high) / 2, 0);
        var light = new SceneObject("Sun", m_Place) { LocalAngles = new(38, 150, 0) }.Add<Light>(static sun => sun.Enabled = false);
        var eye = new SceneObject("Eye", m_Place) { Position = middle + new Vector3(0, view / 4, c_Away) };
        eye.LookAt(middle);
        var camera = eye.Add<Camera>(c => (c.Clear, c.Background, c.CullingMask, c.FieldOfView, c.Sun, c.Lighting, c.Near, c.Far) =
            (EClear.Color, Color.Parse("22364E00"), 1u << c_Layer, 2 * MathF.Atan(view / 2 / c_Away) / Angles.ToRadians, light, LightingSettingsHelper.Neutral, 0.3f, 30));
        Object.Add<ModelView>(picture => picture.Camera = camera);
        m_IsSeen = true;
    }

    void Turn(float degrees) => m_Model!.LocalAngles += new Vector3(0, degrees, 0);
}
