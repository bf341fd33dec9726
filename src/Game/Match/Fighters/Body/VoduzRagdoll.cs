using PawBrawl.Data.Skins;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Physics;
using PawBrawl.Match.Fighters.Skins;

namespace PawBrawl.Match.Fighters.Body;

/// <summary>The body that an avatar leaves behind when it is taken out of the arena. It lies there for a while, then sinks into the ground.</summary>
public sealed class VoduzRagdoll : TQBehaviour
{
    /// <summary>Seconds.</summary>
    const float c_Duration = 5, c_LifeTime = 8;

    /// <summary>So fast that nobody sees it fall once more.</summary>
    const float c_AtOnce = 1000;

    [Setting] SceneObject? m_SkinParent;

    float m_TimeProgress;
    bool m_Active;

    /// <param name="material">Its team's, which lies over all that it wears.</param>
    public void SetSkin(Material? material)
    {
        if (m_SkinParent == null || material == null) return;
        foreach (var renderer in m_SkinParent.GetAll<MeshRenderer>(includeInactive: true)) renderer.SharedMaterials = [.. renderer.SharedMaterials, material];
    }

    public void Wear(AvatarSkinConfigData clothes) => m_SkinParent.Live()?.Get<AvatarSkin>().Live()?.SetSkinAndLoadAssets(clothes);

    /// <summary>It sinks from now on.</summary>
    public void ProgressiveDestruction()
    {
        if (m_Active) return;
        m_Active = true;
        foreach (var collider in Object.GetAll<Collider>(includeInactive: true)) collider.Enabled = false;
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (m_SkinParent.Live()?.Get<Animator>() is not { } animator) return;
        animator.SetBool("Faint", true);
        animator.Speed = c_AtOnce;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        m_TimeProgress += World.Clock.Delta;
        if (m_TimeProgress > c_Duration) ProgressiveDestruction();
        if (m_TimeProgress > c_LifeTime) Object.Destroy();
    }
}
