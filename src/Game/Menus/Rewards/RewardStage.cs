using System.Numerics;
using PawBrawl.App.Items;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Match.Stage;
using PawBrawl.Menus.Party;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Layout;

namespace PawBrawl.Menus.Rewards;

/// <summary>
/// The light behind a reward tells how rare it is before any word does. It takes the place of the scene's picture as long as it is
/// there. Creatures come themselves.
/// </summary>
public sealed class RewardStage : TQBehaviour
{
    const int c_Layer = 14;
    const float c_FieldOfView = 23.6f;
    const string c_Joy = "CheerfulEmote", c_Pedestal = "UI/PawBrawl/Pedestals/Pedestal";

    /// <summary>Where no scene reaches.</summary>
    static readonly Vector3 s_Place = new(0, 700, 0);

    readonly List<(CanvasGroup Group, float Alpha)> m_Hidden = [];
    readonly Material m_Sky = new() { Name = "RewardSky", Shader = "Sky" };
    SceneObject m_Stage = null!;
    SceneObject? m_Model, m_Sparks;
    Camera? m_Covered;

    /// <summary>Sky from the horizon up, the glow of its sun, and how strong its rays are.</summary>
    sealed record Tones(string Low, string Middle, string High, string Glow, float Rays);

    /// <summary>True when the reward stands there itself, so that nobody needs a picture of it.</summary>
    public bool Show(PossibleReward reward)
    {
        var rarity = reward.CatalogItemData?.Rarity ?? EItemRarity.Common;
        Light(TonesOf(rarity), hasConfetti: rarity == EItemRarity.Mythical);
        m_Model.Live()?.Destroy();
        m_Model = null;
        var (buddy, skin) = ItemModels.CreatureOf(reward.CatalogItemData);
        if (buddy == null || PawBrawlRessourcesHelper.GetBuddyPrefab(buddy) is not { } template) return false;
        m_Model = new SceneObject("Reward", m_Stage);
        new SceneObject("Pedestal", m_Model) { LocalScale = new(0.84f, 1, 0.84f) }.Add<MeshRenderer>(pedestal => pedestal.Model = c_Pedestal);
        var creature = template.Copy(m_Model);
        (creature.LocalPosition, creature.LocalAngles, creature.LocalScale) = (new(0, 0.2f, 0), new(0, 10, 0), new(1.1f));
        creature.GetOrAdd<BuddyAvatarSkin>().LoadSkin(skin!);
        m_Model.SetLayer(c_Layer);
        creature.GetBelow<Animator>()?.SetTrigger(c_Joy);
        return true;
    }

    static Tones TonesOf(EItemRarity rarity) => rarity switch
    {
        EItemRarity.Rare => new("1F8A7A", "2FA08A", "10405E", "5FA860", 0.6f),
        EItemRarity.Epic => new("6A2FB8", "8A44CC", "24125A", "A050B0", 0.8f),
        EItemRarity.Mythical => new("C8541E", "F0862E", "5A1A4E", "C07A20", 1),
        _ => new("2B7FC4", "3E9BDC", "143A78", "4A9AD0", 0.5f),
    };

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Stage = new SceneObject("RewardStage") { Position = s_Place };
        var sun = new SceneObject("Sun", m_Stage) { LocalAngles = new(42, 150, 0) };
        var light = sun.Add<Light>(l => (l.Color, l.Enabled) = (Color.Parse("FFF6E6"), false));
        var eye = new SceneObject("Eye", m_Stage) { LocalPosition = new(0, 1.36f, 7.4f), LocalAngles = new(4, 180, 0) };
        m_Covered = Visuals.Current.MainCamera;
        if (m_Covered != null) m_Covered.Enabled = false;
        HideScreens();
        eye.Add<Camera>(camera =>
        {
            (camera.FieldOfView, camera.CullingMask, camera.Sun) = (c_FieldOfView, 1u << c_Layer, light);
            camera.Lighting = new() { SkyBox = m_Sky, AmbientSkyColor = Color.Parse("D8C6F0"), AmbientGroundColor = Color.Parse("9C8BD6") };
        });
        Light(TonesOf(EItemRarity.Common), hasConfetti: false);
    }

    /// <summary>A screen may still be fading in: it goes on doing so unseen, and has come when the feast is over.</summary>
    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        for (int i = 0; i < m_Hidden.Count; i++)
        {
            var group = m_Hidden[i].Group;
            if (group == null || group.Alpha == 0) continue;
            m_Hidden[i] = (group, group.Alpha);
            group.Alpha = 0;
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (m_Covered != null) m_Covered.Enabled = true;
        foreach (var (group, alpha) in m_Hidden)
            if (group != null) group.Alpha = alpha;
        m_Stage.Live()?.Destroy();
    }

    /// <summary>The feast has the whole picture, also when the player joins a party meanwhile.</summary>
    void HideScreens()
    {
        var screens = (Object.Parent.Live()?.Children ?? []).Concat(CanvasUtility.GameCanvas.Live()?.Object.Children ?? []);
        foreach (var screen in screens.Where(screen => screen != Object && (screen.Active || screen.Get<FusionPartyUI>() != null) && screen.Get<LoadingScreen>() == null).ToArray())
        {
            var group = screen.GetOrAdd<CanvasGroup>();
            m_Hidden.Add((group, group.Alpha));
            group.Alpha = 0;
        }
    }

    void Light(Tones tones, bool hasConfetti)
    {
        foreach (var (name, color) in (ReadOnlySpan<(string, string)>)[("_Low", tones.Low), ("_Middle", tones.Middle), ("_High", tones.High), ("_Glow", tones.Glow)]) m_Sky.SetColor(name, Color.Parse(color));
        foreach (var (name, value) in (ReadOnlySpan<(string, float)>)[("_SunX", 0.5f), ("_SunY", 0.56f), ("_Rays", tones.Rays)]) m_Sky.SetFloat(name, value);
        m_Sparks.Live()?.Destroy();
        m_Sparks = World.Assets.Load<SceneObject>("UI/PawBrawl/Reward/" + (hasConfetti ? "Confetti" : "Sparks"))?.Copy(m_Stage);
        m_Sparks.Live()?.SetLayer(c_Layer);
    }
}
