using System.Numerics;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Looks;
using PawBrawl.Match.Stage;
using PawBrawl.Online.Loadouts;
using PawBrawl.UI.Looks;

namespace PawBrawl.Modes.Overworld.Adventure;

/// <summary>The player's avatar, alive in front of the interface: seen by a camera of its own, far away from the scene.</summary>
public sealed class AvatarFigure : TQBehaviour
{
    const int c_Layer = 14;
    const float c_Away = 6.2f, c_Height = 0.95f, c_Pitch = 5, c_FieldOfView = 20, c_Turn = 40;
    static readonly Vector3 s_Place = new(0, 600, 0);

    SceneObject? m_Place, m_Model;

    /// <summary>One of the avatar's gestures.</summary>
    public void Act(string emote) => m_Model.Live()?.Get<Animator>()?.SetTrigger(emote);

    protected override void OnStart()
    {
        base.OnStart();
        if (World.Options.Headless || PawBrawlRessourcesHelper.LoadVoduzAvatarUI() is not { } template) return;
        m_Place = new SceneObject("AvatarFigure") { Position = s_Place };
        var sun = new SceneObject("Sun", m_Place) { LocalAngles = new(38, 150, 0) };
        var light = sun.Add<Light>(l => l.Enabled = false);
        m_Model = template.Object.Copy(m_Place);
        m_Model.LocalAngles = new(0, c_Turn, 0);
        var skin = m_Model.Get<Match.Fighters.Skins.AvatarSkin>()!;
        skin.SetSkinAndLoadAssets((FashionGameDataManager.IsInstanciated ? FashionGameDataManager.Instance.GetAvatarSkin() : null) ?? AvatarSkinConfigData.GenerateDefaultSkin());
        m_Model.SetLayer(c_Layer);
        var eye = new SceneObject("Eye", m_Place) { LocalPosition = new(0, c_Height + c_Away * MathF.Tan(c_Pitch * Angles.ToRadians), c_Away) };
        eye.LookAt(s_Place + new Vector3(0, c_Height, 0));
        var camera = eye.Add<Camera>(c => (c.Clear, c.Background, c.CullingMask, c.FieldOfView, c.Sun, c.Lighting, c.Near, c.Far) =
            (EClear.Color, Color.Parse("22364E00"), 1u << c_Layer, c_FieldOfView, light, LightingSettingsHelper.Neutral, 0.3f, 30));
        var view = new SceneObject("Live", Object);
        view.Add<Area>(a => (a.AnchorMin, a.AnchorMax, a.SizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero));
        view.Add<ModelView>(v => (v.CatchesPointer, v.Camera) = (false, camera));
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        m_Place.Live()?.Destroy();
    }
}
