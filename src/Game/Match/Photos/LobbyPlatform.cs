using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.Data.Loadouts;
using PawBrawl.Engine.Physics;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Match.Looks;
using PawBrawl.Match.Stage;
using PawBrawl.Services.Input;
using PawBrawl.UI.Effects;

namespace PawBrawl.Match.Photos;

/// <summary>
/// The stone on which the player's avatar and his three buddies stand. It moves the camera so that all of its box "Screen" is seen,
/// whatever the window's shape.
/// </summary>
public sealed class LobbyPlatform : TQBehaviour
{
    const float c_DissolveTime = 1, c_LeastTurn = 5, c_GlideSpeed = 6;

    /// <summary>Of what a tall window shows above the box, the share that goes below it instead.</summary>
    const float c_ShareBelow = 0.3f;

    /// <summary>How much farther away it is looked at for each unit that it stands aside, so that all of it stays in sight.</summary>
    const float c_StepBack = 0.13f;

    SceneObject m_ParentMesh = null!;
    SceneObject? m_CharactersRoot;
    BoxCollider? m_ScreenBox;
    float m_Aside;

    /// <summary>Units by which it stands left of the picture's middle; the camera glides there.</summary>
    public float Aside { get; set; }

    /// <param name="mesh">Brings the places of the characters and the box.</param>
    public void GenerateMesh(SceneObject mesh)
    {
        mesh.Copy(m_ParentMesh, keepName: true);
        m_CharactersRoot = Object.Find("Anchors");
        m_ScreenBox = Object.Find("Screen")?.Get<BoxCollider>();
    }

    /// <summary>None without a place for it.</summary>
    public SceneObject? InstantiateAvatarMesh(SceneObject avatar) =>
        m_CharactersRoot.Live()?.Find("Avatar") is { } anchor ? PawBrawlRessourcesHelper.InstantiateVoduzOrBuddyUI(avatar, anchor, addDissolveEffect: true, shop: false, applyHeightOffset: false) : null;

    public void InstantiateBuddiesMesh(BuddySlot?[]? slots)
    {
        for (int i = 0; i < (slots?.Length ?? 0); i++)
            if (m_CharactersRoot.Live()?.Find($"Buddy{i}") is { } anchor) GenerateBuddyMesh(slots![i], anchor);
    }

    /// <param name="onPlaced">Whether its looks could be loaded; it stands there in either case.</param>
    public void GenerateBuddyMesh(BuddySlot? slot, SceneObject root, Action<bool>? onPlaced = null)
    {
        if (slot?.IDBuddy is not { Length: > 0 } buddy || PawBrawlRessourcesHelper.GetBuddyPrefab(buddy) is not { } template) return;
        string skin = slot.IDSkin is { Length: > 0 } chosen ? chosen : buddy;
        AssetLoader.LoadAssetPackageAsync(EBundle.BuddySkinInLobby, success =>
        {
            if (root == null) return;
            var model = template.Copy(root, keepName: true);
            SetBuddySkin(model, buddy, skin);
            DissolveEffect.Play(model, c_DissolveTime);
            onPlaced?.Invoke(success);
        }, persistent: true);
    }

    public static void SetBuddySkin(SceneObject model, string? buddy, string skin)
    {
        if (string.IsNullOrEmpty(buddy)) return;
        var dissolve = model.Add<DissolveEffect>();
        var moves = PawBrawlRessourcesHelper.DressBuddy(model, buddy, skin);
        dissolve.Height = 2 * model.Get<BuddyAvatarSkin>()!.HeightModel;
        if (moves != null) model.Find("BlobShadow")?.Get<BuddyShadow>()?.SetBuddyNavConf(moves);
    }

    public void SetCameraPosition()
    {
        if (CameraManager.Camera is not { } camera || CameraManager.CurrentVirtualCam is not { } view) return;
        if (m_ScreenBox == null)
        {
            TQLog.Error("Box Collider of platform mesh not found, can't set camera position");
            return;
        }
        SetCameraRotation();
        float up = MathF.Tan(view.SeenField * Angles.ToRadians / 2), aside = up * camera.Aspect;
        var size = m_ScreenBox.Size;
        float distance = Math.Max(size.X / (2 * aside), size.Y / (2 * up)) * (1 + m_Aside * c_StepBack);
        var forward = m_ScreenBox.Object.Forward;
        float seen = 2 * up * Math.Abs(distance * forward.Z);
        float below = Math.Max(0, seen - size.Y) * c_ShareBelow;
        view.Object.Position = m_ScreenBox.Object.Position + distance * forward + (seen / 2 - below) * Vector3.UnitY + m_Aside * Vector3.Cross(Vector3.UnitY, forward);
    }

    /// <summary>To look at the platform's front. What the view is off by less is its own choice, and so is how far it looks down.</summary>
    public void SetCameraRotation()
    {
        if (CameraManager.CurrentVirtualCam is not { } view) return;
        Vector2 wanted = -Flat(Object.Forward), now = Flat(view.Object.Forward);
        float turn = MathF.Acos(Math.Clamp(Vector2.Dot(wanted, now), -1, 1)) * Angles.ToDegrees;
        if (turn > c_LeastTurn) view.Object.Rotation = Angles.Facing(-Object.Forward);

        static Vector2 Flat(Vector3 direction) => Vector2.Normalize(new(direction.X, direction.Z));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindGameObject(out m_ParentMesh, "MeshContainer");
        Uninput.OnScreenResolutionChanged += SetCameraPosition;
    }

    protected override void OnStart()
    {
        base.OnStart();
        SetCameraPosition();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (MathF.Abs(Aside - m_Aside) < 0.001f) return;
        m_Aside += (Aside - m_Aside) * (1 - MathF.Exp(-c_GlideSpeed * World.Clock.Delta));
        SetCameraPosition();
    }

    protected override void OnDestroyed()
    {
        Uninput.OnScreenResolutionChanged -= SetCameraPosition;
        base.OnDestroyed();
    }
}
