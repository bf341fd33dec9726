using System.Numerics;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;

namespace PawBrawl.FX.Manager;

public static partial class VFXManager
{
    /// <summary>Shows an effect on this peer; the caller may end it. None on a program without a window.</summary>
    /// <param name="forward">Where it looks.</param>
    public static SceneObject? CreateFX(ENetworkVFX fx, Vector3 position, SceneObject? parent = null, float scale = 1, Vector3? forward = null)
    {
        return Load(fx) is { } template ? Make(template, position, parent, scale, forward) : null;
    }

    /// <summary>One that stays until its key, or the whole family, is removed.</summary>
    public static void CreateLoopFX(ENetworkVFX fx, Vector3 position, FxKey key, SceneObject? parent = null)
    {
        if (Load(fx) is { } template) AddRunningLoopFX(key, Make(template, position, parent, 1, null, key));
    }

    /// <summary>One that belongs to a single skill, by its name. Waits for its first user.</summary>
    public static SceneObject? CreateSkillFX(string name, Vector3 position, SceneObject? parent = null, bool logError = true) =>
        !World.Options.Headless && PawBrawlRessourcesHelper.LoadSkillFX(name, logError) is { } template ? Make(template, position, parent, 1, null) : null;

    /// <summary>One that stands by itself is used again when it is over.</summary>
    public static void CreateVFX(Vector3 position, SSFX fx, EntityNetworker? target, Vector3? forward = null)
    {
        if (fx.Parented && target != null) CreateFX(fx.FX, target.Object.Position + fx.Offset, target.Object, fx.Scale, forward);
        else if (Load(fx.FX) is { } template) Adjust(ReusedCopies.TakeForItsLifetime(template, position + fx.Offset, template.LocalRotation), fx.Scale, forward);
    }

    public static void CreateVFX(Vector3 position, IEnumerable<SSFX> effects, EntityNetworker? target, Vector3? forward = null)
    {
        foreach (var fx in effects) CreateVFX(position, fx, target, forward);
    }

    static SceneObject? Load(ENetworkVFX fx) =>
        fx is ENetworkVFX.None or ENetworkVFX.NoEffect || World.Options.Headless ? null : PawBrawlRessourcesHelper.LoadFX(fx, logError: true).Live();

    static SceneObject Make(SceneObject template, Vector3 position, SceneObject? parent, float scale, Vector3? forward, FxKey? key = null)
    {
        var made = template.Copy(parent);
        made.Position = position;
        Adjust(made, scale, forward, key);
        return made;
    }

    static void Adjust(SceneObject made, float scale, Vector3? forward, FxKey? key = null)
    {
        if (scale > 0 && scale != 1) made.LocalScale = new Vector3(scale);
        if (forward is { } direction && direction != Vector3.Zero) made.Rotation = Angles.Facing(direction);
        OnCreateFX?.Invoke(made, key);
    }
}
