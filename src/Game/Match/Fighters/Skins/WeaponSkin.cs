using System.Numerics;
using PawBrawl.Engine.Animation;

namespace PawBrawl.Match.Fighters;

/// <summary>The weapons in an avatar's hand, of which one is shown. A weapon without another look keeps its own.</summary>
public sealed class WeaponModel : TQBehaviour
{
    const string c_Weapons = "Weapon", c_Alternative = "_Alt", c_ShotOrigin = "AnchorShot", c_Controllers = "Voduz/VoduzAnimatorController_";

    SceneObject m_Weapons = null!;

    [NotSetting] public bool IsShown { get => m_Weapons.Active; set => m_Weapons.SetActive(value); }

    /// <summary>Where shots leave the weapon that is shown.</summary>
    public Vector3 ShotOrigin
    {
        get
        {
            foreach (var model in m_Weapons.Children)
                if (model.Active && model.FindPath(c_ShotOrigin) is { } origin) return origin.Position;
            return m_Weapons.Position;
        }
    }

    /// <summary>From now on the avatar stands and runs as its weapon wants it.</summary>
    public void Equip(string weapon)
    {
        if (Get<Animator>() is { } animator && AssetLoader.LoadAsset<AnimatorController>(EBundle.Characters, c_Controllers + weapon, logError: false) is { } controller && animator.Controller != controller)
            animator.Controller = controller;
    }

    public void Show(string weapon, bool alternativeLook)
    {
        string wanted = alternativeLook && m_Weapons.FindPath(weapon + c_Alternative) != null ? weapon + c_Alternative : weapon;
        foreach (var model in m_Weapons.Children) model.SetActive(model.Name == wanted);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindGameObject(out m_Weapons, c_Weapons);
    }
}
