using System.Numerics;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Models;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Match.Looks;
using PawBrawl.Match.Stage;
using PawBrawl.UI.Looks;

namespace PawBrawl.Match.Photos;

/// <summary>A small studio far away from the scene, with a camera and a light of its own. Portraits wait in a queue.</summary>
public sealed partial class PhotoBooth : TQBehaviour
{
    const string c_Idle = "PhotoboothIdle";
    const float c_Shoulders = 0.62f, c_Air = 0.09f, c_Widest = 0.56f;

    [Setting] Vector2 m_PhotoResolution = new(256, 256);
    Camera m_Camera = null!;
    SceneObject m_Anchor = null!;
    TargetTexture? m_RenderTexture;
    Action? m_OnLost;

    /// <summary>None, with a line in the log, when its template is missing.</summary>
    public static PhotoBooth? CreatePhotoBooth() => AssetLoader.LoadAsset<PhotoBooth>(EBundle.Characters, "PhotoBooth", instantiate: true);

    /// <summary>The picture is there after the next drawing.</summary>
    /// <param name="useDefaultRenderSettings">In the same light everywhere instead of the scene's.</param>
    public void TakePhoto(bool useDefaultRenderSettings, Action<Sprite?> onDone)
    {
        if (m_Camera == null)
        {
            TQLog.Error("No camera!", this);
            onDone(null);
            return;
        }
        var texture = CreateRenderTexture();
        m_Camera.Target = texture;
        m_Camera.Lighting = useDefaultRenderSettings ? LightingSettingsHelper.Neutral : null;
        m_Camera.Render();
        texture.Read(picture => onDone(ToSprite(picture)));
    }

    /// <summary>None when there is no avatar to be had; then nothing is called back.</summary>
    /// <param name="onDone">When all of it can be seen.</param>
    public SceneObject? LoadAvatar(AvatarSkinConfigData? skinConfig, EDebugSkinMode debugSkinMode, Action<bool> onDone)
    {
        var template = PawBrawlRessourcesHelper.LoadVoduzAvatarUI();
        if (!template.IsValid("Voduz Avatar")) return null;
        var avatar = template.Object.Copy(keepName: true);
        PlaceSubjectAtAnchor(avatar);
        var skin = avatar.Get<AvatarSkin>();
        if (!skin.IsValid("Avatar.Skin")) return null;
        skin.DebugSkinMode = skinConfig != null ? EDebugSkinMode.None : debugSkinMode;
        if (skinConfig != null) skin.SetSkinAndLoadAssets(skinConfig, Done);
        else skin.GenerateRandomSkin(Done);
        var animator = avatar.Get<Animator>();
        if (animator.IsValid("Avatar.Animator")) animator.SetTrigger(c_Idle);
        return avatar;

        void Done(bool isWhole)
        {
            if (avatar != null) Frame(avatar);
            onDone(isWhole);
        }
    }

    /// <summary>From the shoulders to the top of hair and hat, and as wide as its brim.</summary>
    void Frame(SceneObject avatar)
    {
        float top = 0, side = 0;
        foreach (var piece in avatar.GetAll<MeshRenderer>())
        {
            if (!piece.Model.Contains("/Hair/") && !piece.Model.Contains("/Hat/") || piece.MeshAt(EModelDetail.Lobby) is not { } mesh) continue;
            top = Math.Max(top, mesh.Max.Y + c_Air);
            side = Math.Clamp(Math.Max(-mesh.Min.X, mesh.Max.X), side, c_Widest);
        }
        if (top <= c_Shoulders || m_Camera == null) return;
        var camera = m_Camera.Object;
        float height = Math.Max(top - c_Shoulders, 2 * side), far = camera.LocalPosition.Z;
        m_Camera.FieldOfView = 2 * MathF.Atan(height / 2 / far) * Angles.ToDegrees;
        camera.LocalPosition = camera.LocalPosition with { Y = top - height / 2 + far * MathF.Tan(camera.LocalAngles.X * Angles.ToRadians) };
    }

    public void PlaceSubjectAtAnchor(SceneObject subject)
    {
        subject.SetParent(m_Anchor, keepWorld: false);
        subject.SetLayer(Object.Layer);
    }

    /// <summary>The same one as long as its size is right.</summary>
    public TargetTexture CreateRenderTexture()
    {
        int width = (int)m_PhotoResolution.X, height = (int)m_PhotoResolution.Y;
        m_RenderTexture = m_RenderTexture.Live() ?? new TargetTexture(width, height);
        ExtensionMethods.SetSize(ref m_RenderTexture, width, height);
        return m_RenderTexture;
    }

    public void ReleaseRenderTexture()
    {
        m_RenderTexture.Live()?.Release();
        m_RenderTexture = null;
    }

    public static Sprite ToSprite(Texture picture) => picture.GetSprite();

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_Camera, "PhotoBoothCamera");
        FindGameObject(out m_Anchor, "PhotoBoothAnchor");
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ReleaseRenderTexture();
        m_OnLost?.Invoke();
    }
}
