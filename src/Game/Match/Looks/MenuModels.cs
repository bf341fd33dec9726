using System.Numerics;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Models;
using PawBrawl.Engine.Physics;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Match.Photos;
using PawBrawl.Match.Stage;
using PawBrawl.UI.Effects;
using static PawBrawl.Match.Stage.PawBrawlRessourcesHelper;

namespace PawBrawl.Match.Looks;

/// <summary>Avatars and buddies as menus show them.</summary>
public static class MenuModels
{
    const int c_FramesUntilAnimated = 5;
    const float c_AerialHeight = 1;

    extension(PawBrawlRessourcesHelper)
    {
        /// <summary>The lobby's, without anybody on it.</summary>
        /// <param name="mesh">Name of what is seen of it.</param>
        public static LobbyPlatform? GeneratePlatform(string mesh)
        {
            if (LoadPlaformMeshPrefab(mesh) is not { } template || LoadPlaformMeshPrefab("Platform").Live()?.Copy(keepName: true).Get<LobbyPlatform>() is not { } platform) return null;
            platform.GenerateMesh(template);
            return platform;
        }

        /// <summary>Names a creature, dresses it, and lifts it when it flies.</summary>
        /// <returns>How it moves; none for what does not.</returns>
        public static NavConfRSD? DressBuddy(SceneObject model, string buddy, string skin)
        {
            model.Name += "_" + buddy;
            model.GetOrAdd<BuddyAvatarSkin>().LoadSkin(skin);
            var moves = NavConfRSD.GetConf(buddy);
            if (moves is { AerialEnable: true } && model.GetBelow<Animator>() is var animator && animator.IsValid("Buddy animator")) animator!.Object.Position += c_AerialHeight * Vector3.UnitY;
            return moves;
        }

        /// <param name="shop">It poses for the shop.</param>
        /// <param name="applyHeightOffset">Its middle stands where its feet would.</param>
        public static SceneObject InstantiateVoduzOrBuddyUI(SceneObject template, SceneObject? parent, bool addDissolveEffect, bool shop, bool applyHeightOffset)
        {
            var made = template.Copy(parent);
            if (made.GetBelow<AvatarSkin>() != null) InstantiateVoduzAvatarUI(made, shop);
            if (!addDissolveEffect) return made;
            var effect = made.Add<DissolveEffect>();
            effect.InitializeEffect();
            UpdateHeight(made, effect, applyHeightOffset);
            return made;
        }

        /// <summary>Its animator is ready a few frames after it was made.</summary>
        public static void InstantiateVoduzAvatarUI(SceneObject avatar, bool shop)
        {
            var animator = avatar.GetBelow<Animator>();
            if (!animator.IsValid("avatar skin animator")) return;
            CoroutineManager.DelayFrames(c_FramesUntilAnimated, () =>
            {
                if (animator == null) return;
                animator.SetBool("Lobby", true);
                animator.SetBool("Shop", shop);
            });
        }

        /// <summary>As an avatar's skin says, of its collider, or about half of what is seen; 0 for nothing.</summary>
        public static float CalculateHeight(SceneObject model)
        {
            if (model.GetBelow<AvatarSkin>() is { } skin) return skin.HeightModel;
            if (model.GetBelow<CapsuleCollider>() is { } capsule) return capsule.Height;
            if (model.GetBelow<MeshRenderer>()?.MeshAt(EModelDetail.Lobby) is not { } mesh) return 0;
            var size = mesh.Max - mesh.Min;
            return (size.X + size.Y + size.Z) / 3 / 2;
        }

        static void UpdateHeight(SceneObject model, DissolveEffect effect, bool applyHeightOffset)
        {
            float height = CalculateHeight(model);
            if (applyHeightOffset) ApplyOffset(model, height / 2);
            effect.Height = 2 * height;
        }

        static void ApplyOffset(SceneObject model, float down)
        {
            foreach (var child in model.Children) child.LocalPosition -= new Vector3(0, down, 0);
        }

        /// <summary>The avatar for menus and portraits.</summary>
        public static AvatarSkin? LoadVoduzAvatarUI() => LoadMainVoduz<AvatarSkin>("VoduzUI");

        /// <summary>A new one, placed in the scene.</summary>
        public static Pedestal? GeneratePedestal(string pedestalName) =>
            LoadAsset<Pedestal>(EBundle.UI, pedestalName, "PawBrawl/Pedestals/") is { } template ? template.Object.Copy(keepName: true).Get<Pedestal>() : null;
    }
}
