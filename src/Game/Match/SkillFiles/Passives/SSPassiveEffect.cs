using PawBrawl.Engine.Content;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.SkillFiles;

/// <summary>What a passive effect does, for all who have it.</summary>
public sealed class SSPassiveEffect : DataAsset
{
    const int c_Unlimited = int.MaxValue;

    SSPassiveEffectFeedbacks? m_FxFeedback;
    int m_StackLimit = 100;

    public List<SSPassiveEffectPropertyModifier> PropertyModifications { get; set; } = [];
    public List<SSPassiveEffectAction> Actions { get; set; } = [];
    public EPassiveEffectCondition Condition { get; set; } = EPassiveEffectCondition.None;

    /// <summary>A knock-out does not end it.</summary>
    public bool KeepAfterDeath { get; set; }

    /// <summary>An avatar passes it on to its buddies.</summary>
    public bool ApplyToBuddies { get; set; }

    /// <summary>How often one unit can have it; 0 for no limit.</summary>
    public int StackLimit { get => m_StackLimit == 0 ? c_Unlimited : m_StackLimit; set => m_StackLimit = value; }

    /// <summary>One more begins all of them anew.</summary>
    public bool GlobalStackDuration { get; set; }

    /// <summary>None when it shows nothing.</summary>
    public SSPassiveEffectFeedbacks? FxFeedback { get => m_FxFeedback is { IsEmpty: false } ? m_FxFeedback : null; set => m_FxFeedback = value; }

    public bool HasProperty(EUnitProperty property)
    {
        foreach (var modifier in PropertyModifications)
            if (modifier.Property == property) return true;
        return false;
    }
}

/// <summary>A spell that the unit casts again and again.</summary>
[Settings]
public sealed class SSPassiveEffectAction
{
    public string Name { get; set; } = "";
    public SelectorESpell CreateSpell { get; set; } = new();

    /// <summary>Seconds.</summary>
    public float ActionIntervale { get; set; }
}
