using System.Numerics;
using PawBrawl.App.Panels;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Animation;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Match.Looks;
using PawBrawl.Match.Photos;
using PawBrawl.Match.Stage;
using PawBrawl.Online.Loadouts;
using PawBrawl.UI.Effects;
using PawBrawl.UI.Looks;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>
/// The player's avatar on the stage of the wardrobe: in what he wears, and in what he only tries on. All pages of a screen share
/// it; its panel is an area with a <see cref="StageView"/>.
/// </summary>
public sealed class WardrobeAvatar : StateRenderer
{
    const float c_Appears = 1, c_Pace = 7, c_Behind = 205, c_GestureFade = 0.15f;
    const string c_Greeting = "Interact", c_Gestures = "Emotes", c_Attack = "Attack", c_Ultimate = "Ultimate", c_None = "None";

    /// <summary>Seconds between one effect around it and the next.</summary>
    const float c_Rest = 1.2f;

    /// <summary>Seconds between one blow and the next.</summary>
    const float c_NextBlow = 4.5f;

    /// <summary>With a weapon in hand it takes more room.</summary>
    const float c_Wide = 1.14f;
    static readonly Vector3 s_Aside = new(-0.3f, 0, 0);

    ScreenUIToWorld m_Suitw = null!;
    StageView? m_Stage;
    AvatarSkin? m_Skin;
    WeaponSkin? m_Weapon;
    Animator? m_Animator;
    SceneObject? m_Around, m_Effect;
    SkinData? m_Hat;
    Pedestal? m_Pedestal;
    (Vector3 Place, float Distance) m_WholeView;
    string m_Held = "";
    float m_Turned, m_Turn, m_Rested, m_Waited;

    /// <summary>What it shows now: the player's own look with what he tries on. Changing it changes nothing that is kept.</summary>
    public AvatarSkinConfigData Look { get; private set; } = new();

    /// <summary>How far away and how high the camera looks at one part, as parts of the whole view's distance, and in units.</summary>
    static (float Height, float Nearer) ViewOf(EAvatarSkinBodyPart part) => part switch
    {
        EAvatarSkinBodyPart.Head or EAvatarSkinBodyPart.Eyewear or EAvatarSkinBodyPart.Mouthwear => (1.12f, 0.68f),
        EAvatarSkinBodyPart.Hair or EAvatarSkinBodyPart.Hat => (1.14f, 0.88f),
        EAvatarSkinBodyPart.Gloves => (0.92f, 0.86f),
        EAvatarSkinBodyPart.Shoes => (0.72f, 0.8f),
        _ => (0, 1),
    };

    /// <summary>Back to what the player wears, everywhere.</summary>
    public void ResetLook()
    {
        Look = new AvatarSkinConfigData(new Dictionary<EAvatarSkinBodyPart, SkinData>(FashionGameDataManager.Instance.GetAvatarSkin()?.SkinItems ?? new Dictionary<EAvatarSkinBodyPart, SkinData>()));
        m_Skin.Live()?.SetSkinAndLoadAssets(Look);
    }

    /// <summary>Seen as soon as it is there.</summary>
    public void TryOn(SkinData piece)
    {
        if (Look.SkinItems.GetValueOrDefault(piece.BodyPart)?.SkinItemID != piece.SkinItemID) m_Animator.Live()?.SetTrigger(c_Greeting);
        Look.SetSkinItem(piece, updateSkin: true);
    }

    public void TakeOff(EAvatarSkinBodyPart part) => Look.RemoveBodyPart(part);

    /// <summary>Takes the weapon in hand and shows again and again what one does with it. None puts it away.</summary>
    public void Hold(string? weapon)
    {
        if (m_Weapon == null) return;
        m_Held = weapon ?? "";
        m_Weapon.EnableWeapon(m_Held.Length > 0);
        SetView(m_Held.Length == 0 ? m_WholeView : (m_WholeView.Place + s_Aside, m_WholeView.Distance * c_Wide));
        m_Weapon.DisplayWeapon(m_Held.Length == 0 ? FashionGameDataManager.Instance.GetCurrentWeapon() : m_Held, alternativeLook: false);
        Strike();
    }

    /// <summary>Stands there with the player's own weapon.</summary>
    public void Arm()
    {
        m_Weapon.Live()?.EnableWeapon(true);
        SetView(m_WholeView = (m_WholeView.Place + s_Aside, m_WholeView.Distance * c_Wide));
    }

    /// <param name="gesture">Name of its state, such as Dance.</param>
    public void Play(string gesture)
    {
        if (m_Animator.Live() is not { } animator) return;
        int layer = animator.FindLayer(c_Gestures);
        if (layer >= 0) animator.Play(gesture, layer, c_GestureFade);
    }

    public void StopGesture() => Play(c_None);

    /// <summary>Something happens around it, again and again, in place of the last; none ends that.</summary>
    public void Surround(SceneObject? template)
    {
        m_Effect.Live()?.Destroy();
        (m_Effect, m_Around, m_Rested) = (null, template, c_Rest);
    }

    /// <summary>The hat is off while the player chooses hair, and comes back afterwards.</summary>
    public void ShowHat(bool show)
    {
        if (show && m_Hat != null) Look.SetSkinItem(m_Hat, updateSkin: true);
        m_Hat = show ? null : m_Hat ?? Look.SkinItems.GetValueOrDefault(EAvatarSkinBodyPart.Hat);
        if (!show) TakeOff(EAvatarSkinBodyPart.Hat);
    }

    /// <summary>The camera goes to a part of the body, or back to all of it.</summary>
    public void LookAt(EAvatarSkinBodyPart part)
    {
        ShowHat(part != EAvatarSkinBodyPart.Hair);
        m_Turn = part == EAvatarSkinBodyPart.Backpack ? c_Behind : 0;
        var (height, nearer) = ViewOf(part);
        SetView((height > 0 ? m_WholeView.Place with { Y = height } : m_WholeView.Place, m_WholeView.Distance * nearer));
    }

    public override void Update()
    {
        base.Update();
        if (m_Around != null && m_Effect == null && (m_Rested += World.Clock.RealDelta) > c_Rest && m_Suitw.GameObjectRoot.Live() is { } middle)
        {
            m_Effect = m_Around.Copy();
            (m_Effect.Position, m_Rested) = (middle.Position, 0);
            m_Animator.Live()?.SetTrigger(c_Ultimate);
        }
        if (m_Held.Length > 0 && (m_Waited += World.Clock.RealDelta) > c_NextBlow) Strike();
        if (m_Turned == m_Turn || m_Suitw.GameObjectRoot.Live() is not { } model) return;
        float step = (m_Turn - m_Turned) * (1 - MathF.Exp(-c_Pace * World.Clock.RealDelta));
        if (MathF.Abs(m_Turn - m_Turned) < 0.1f) step = m_Turn - m_Turned;
        m_Turned += step;
        model.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitY, step * Angles.ToRadians);
    }

    public override void Shutdown()
    {
        Surround(null);
        m_Suitw.Live()?.DestroyGameObject();
        m_Pedestal.Live()?.Object.Destroy();
        base.Shutdown();
    }

    void Strike()
    {
        m_Waited = 0;
        if (m_Held.Length > 0) m_Animator.Live()?.SetTrigger(m_Held + c_Attack);
    }

    void SetView((Vector3 Place, float Distance) view)
    {
        if (m_Stage != null) (m_Stage.Place, m_Stage.Distance) = view;
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        m_Stage = Root!.Get<StageView>();
        if (m_Stage != null) m_WholeView = (m_Stage.Place, m_Stage.Distance);
        m_Suitw = Root.GetOrAdd<ScreenUIToWorld>();
        Root.GetOrAdd<ModelSpin>();
        LobbyAvatar.AttachVoduzModel(m_Suitw, updateSkin: false);
        if (m_Suitw.GameObjectRoot is not { } model) return;
        (m_Skin, m_Weapon, m_Animator) = (model.GetBelow<AvatarSkin>(), model.GetBelow<WeaponSkin>(), model.GetBelow<Animator>());
        model.GetOrAdd<SpecialIdle>();
        Hold(null);
        ResetLook();
        m_Pedestal = PawBrawlRessourcesHelper.GeneratePedestal("Pedestal");
        m_Pedestal.Live()?.TurnAway();
        m_Pedestal.Live()?.AddObject(model);
        m_Pedestal.Live()?.PlayScalingAnimation();
        m_Skin.Live()?.SetSkinAndLoadAssets(Look, _ => DissolveEffect.Play(model.Live(), c_Appears));
    }
}
