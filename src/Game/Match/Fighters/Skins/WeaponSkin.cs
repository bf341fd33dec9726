using System.Numerics;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Match.Fighters.Skins;

/// <summary>The weapons in an avatar's hand, of which one is shown. The avatar stands and runs as that one wants it.</summary>
public sealed class WeaponSkin : TQBehaviour
{
    const string c_Weapons = "Weapon", c_Alternative = "_Alt", c_ShotAnchor = "AnchorShot", c_Controllers = "Voduz/VoduzAnimatorController_";

    SceneObject m_WeaponsRoot = null!;
    SceneObject? m_ShotAnchor;

    /// <summary>Of every weapon, also of those that are not shown.</summary>
    public List<MeshRenderer> Renderers => m_WeaponsRoot.GetAll<MeshRenderer>(includeInactive: true);

    /// <param name="weapon">Its friendly id; none changes nothing.</param>
    /// <param name="alternativeLook">As it is while it flies, say. A weapon without another look keeps its own.</param>
    public void DisplayWeapon(string? weapon, bool alternativeLook)
    {
        if (string.IsNullOrEmpty(weapon)) return;
        if (Get<Animator>() is { } animator && AssetLoader.LoadAsset<AnimatorController>(EBundle.Characters, c_Controllers + weapon, logError: false) is { } controller && animator.Controller != controller)
            animator.Controller = controller;
        string wanted = alternativeLook && m_WeaponsRoot.FindPath(weapon + c_Alternative) != null ? weapon + c_Alternative : weapon;
        foreach (var model in m_WeaponsRoot.Children) SelectedWeapon(model, model.Name == wanted);
    }

    /// <summary>Shots leave the weapon that was selected last.</summary>
    public void SelectedWeapon(SceneObject model, bool selected)
    {
        model.SetActive(selected);
        if (selected) m_ShotAnchor = model.FindPath(c_ShotAnchor) ?? model;
    }

    /// <summary>Puts it away, or back in hand.</summary>
    public void EnableWeapon(bool enable) => m_WeaponsRoot.SetActive(enable);
    public bool IsWeaponEnabled() => m_WeaponsRoot.Active;

    public Vector3 GetShotOrigin() => (m_ShotAnchor.Live() ?? m_WeaponsRoot).Position;

    protected override void OnCreate()
    {
        base.OnCreate();
        FindGameObject(out m_WeaponsRoot, c_Weapons);
        if (m_WeaponsRoot.Children.FirstOrDefault(static model => model.Active) is { } shown) SelectedWeapon(shown, true);
    }
}
