using System.Numerics;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;

namespace PawBrawl.Match.Skills.Spells;

public sealed partial class SSSpell
{
    /// <summary>None for one that belongs to a unit, and goes with it.</summary>
    SSSpell? m_Template;
    SpellCast? m_Cast;

    /// <summary>None for one that belongs to a unit.</summary>
    internal ESpell Kind { get; private set; } = ESpell.None;

    public event Action? OnFireAction, OnSpellEnd;

    /// <summary>A copy at its place. Without an owner it is only looked at.</summary>
    internal SSSpell Launch(ESpell kind, Vector3 origin)
    {
        var spell = ReusedCopies.Take(Object, origin, Quaternion.Identity).Get<SSSpell>()!;
        (spell.m_Template, spell.Kind) = (this, kind);
        return spell;
    }

    /// <summary>Comes first, and before the next frame.</summary>
    public void SetOwner(UnitNetworker owner, EDamageSource source)
    {
        Object.Rotation = owner.Object.Rotation;
        m_Cast = new SpellCast(this, owner, source);
    }

    /// <param name="seconds">On top of its own delay.</param>
    public void SetDelay(float seconds) => m_Cast!.SetDelay(seconds);

    /// <summary>Now it only looks at that one.</summary>
    public void SetTarget(EntityNetworker? target) => m_Cast!.SetTarget(target);

    internal void FireAction() => OnFireAction?.Invoke();

    /// <summary>It is over.</summary>
    internal void Rest()
    {
        m_Cast?.ShowEnd();
        if (m_Template == null) Clear();
        else
        {
            SkillLook.End(m_Template.Object, Object);
            ReusedCopies.Return(m_Template.Object, Object);
        }
    }

    internal void Act() => m_Cast?.Update();

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Act();
    }

    /// <summary>Also when its unit or its scene goes.</summary>
    protected override void OnDisabled()
    {
        base.OnDisabled();
        Clear();
    }

    void Clear()
    {
        if (m_Cast is not { } cast) return;
        m_Cast = null;
        cast.Clear();
        OnSpellEnd?.Invoke();
        (OnFireAction, OnSpellEnd) = (null, null);
    }
}
