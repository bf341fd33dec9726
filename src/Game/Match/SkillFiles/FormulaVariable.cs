using PawBrawl.Match.Rules;

namespace PawBrawl.Match.SkillFiles;

/// <summary>A word of an expression. One that is part of another must come after it in the list.</summary>
[Settings]
public sealed class FormulaVariable
{
    public string Name { get; set; } = "";
    public EFormulaProperty Property { get; set; }

    /// <summary>Read from the target, not from the owner.</summary>
    public bool TargetStat { get; set; }
}
