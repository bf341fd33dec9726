using System.Diagnostics.CodeAnalysis;
using PawBrawl.Match.Skills.Passives;

namespace PawBrawl.Match.Skills;

public sealed class SelectorEPassiveEffect : EnumSelector<EPassiveEffect>, IParsable<SelectorEPassiveEffect>
{
    public override string GetAssetPath() => "Assets/BundleSources/PawBrawl/SkillSystem/Components/PassiveEffects";

    public static implicit operator SelectorEPassiveEffect(EPassiveEffect value) => new() { m_EnumName = value.ToString() };

    public static string? GetPath(EPassiveEffect value, bool withFolder) => ((SelectorEPassiveEffect)value).GetPath(withFolder);

    public static SelectorEPassiveEffect Parse(string s, IFormatProvider? provider) => TryParse(s, provider, out var selector) ? selector : throw new FormatException(s);
    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, [MaybeNullWhen(false)] out SelectorEPassiveEffect result) => TryParse(s, out result);
}
