using System.Diagnostics.CodeAnalysis;

namespace PawBrawl.Match.Skills;

public sealed class SelectorESpecialUnit : EnumSelector<ESpecialUnit>, IParsable<SelectorESpecialUnit>
{
    public override string GetAssetPath() => "Assets/BundleSources/PawBrawl/SkillSystem/Components/SpecialUnits";

    public static implicit operator SelectorESpecialUnit(ESpecialUnit value) => new() { m_EnumName = value.ToString() };

    public static string? GetPath(ESpecialUnit value, bool withFolder) => ((SelectorESpecialUnit)value).GetPath(withFolder);

    public static SelectorESpecialUnit Parse(string s, IFormatProvider? provider) => TryParse(s, provider, out var selector) ? selector : throw new FormatException(s);
    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, [MaybeNullWhen(false)] out SelectorESpecialUnit result) => TryParse(s, out result);
}
