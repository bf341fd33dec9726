using PawBrawl.Engine.Graphics;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Looks;

/// <summary>Who is hit shines white for a moment; a new hit begins it anew.</summary>
public sealed class UnitHitEffect(UnitNetworker unit) : UnitMaterialEffect(unit)
{
    const float c_AnimDuration = 0.25f;
    const string c_Alpha = "_DamageAlpha";

    /// <summary>The shape and colours below stay readable.</summary>
    static readonly Color s_Flash = new(1, 1, 1, 0.6f);

    float m_Left;

    public void PlayHitAnim()
    {
        Material.SetFloat(c_Alpha, 1);
        m_Left = c_AnimDuration;
    }

    public void Update(float seconds)
    {
        if (m_Left > 0 && (m_Left -= seconds) <= 0) Material.SetFloat(c_Alpha, 0);
    }

    protected override Material Make()
    {
        var material = new Material { Name = "Hit" };
        material.SetColor("_FlashColor", s_Flash);
        return material;
    }

    protected override bool Covers(MeshRenderer renderer) => base.Covers(renderer) && renderer.Get<IgnoreHitEffect>() == null;
}

/// <summary>Marks a part of a unit that does not shine when it is hit.</summary>
public sealed class IgnoreHitEffect : TQBehaviour;
