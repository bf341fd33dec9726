using System.Numerics;
using PawBrawl.App.Items;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Match.Tools;
using PawBrawl.UI.Looks;

namespace PawBrawl.Menus.Shop;

/// <summary>A creature for sale, alive in its frame: it turns by itself, and as the player's hand wants it.</summary>
public sealed class GoodsFigure : TQBehaviour, IDragBegin, IDrag, IDragEnd
{
    const int c_Layer = 14;
    const float c_Away = 8, c_Room = 1.3f, c_Least = 1.5f, c_Begin = 24;

    /// <summary>Degrees: in a second, and for each pixel that the pointer moves.</summary>
    const float c_Pace = 30, c_ByHand = 0.6f;

    /// <summary>Where no scene reaches.</summary>
    static readonly Vector3 s_Place = new(0, 800, 0);

    SceneObject? m_Place, m_Model;
    bool m_IsHeld;

    /// <summary>False for what is no creature.</summary>
    public bool Show(CatalogItemData item)
    {
        if (World.Options.Headless || ItemModels.CreatureOf(item) is not ({ } species, { } skin) || PawBrawlRessourcesHelper.LoadBuddyModel(species) is not { } template) return false;
        m_Place = new SceneObject("GoodsFigure") { Position = s_Place };
        m_Model = template.Copy(m_Place);
        m_Model.LocalAngles = new(0, c_Begin, 0);
        m_Model.GetOrAdd<BuddyAvatarSkin>().LoadSkin(skin);
        m_Model.SetLayer(c_Layer);
        float height = PawBrawlRessourcesHelper.CalculateHeight(m_Model), view = MathF.Max(height * c_Room, c_Least);
        var light = new SceneObject("Sun", m_Place) { LocalAngles = new(38, 150, 0) }.Add<Light>(static sun => sun.Enabled = false);
        var eye = new SceneObject("Eye", m_Place) { LocalPosition = new(0, height, c_Away) };
        eye.LookAt(s_Place + new Vector3(0, height / 2, 0));
        var camera = eye.Add<Camera>(c => (c.Clear, c.Background, c.CullingMask, c.FieldOfView, c.Sun, c.Lighting, c.Near, c.Far) =
            (EClear.Color, Color.Parse("22364E00"), 1u << c_Layer, 2 * MathF.Atan(view / 2 / c_Away) / Angles.ToRadians, light, LightingSettingsHelper.Neutral, 0.3f, 30));
        Object.Add<ModelView>(picture => picture.Camera = camera);
        return true;
    }

    void IDragBegin.OnDragBegin(PointerEvent e) => m_IsHeld = true;
    void IDragEnd.OnDragEnd(PointerEvent e) => m_IsHeld = false;
    void IDrag.OnDrag(PointerEvent e) => Turn(e.Delta.X * c_ByHand);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!m_IsHeld) Turn(c_Pace * World.Clock.RealDelta);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        m_Place.Live()?.Destroy();
    }

    void Turn(float degrees)
    {
        if (m_Model != null) m_Model.LocalAngles += new Vector3(0, degrees, 0);
    }
}
