using System.Diagnostics.CodeAnalysis;

namespace PawBrawl.Match.Skills;

public sealed class SelectorESSAttack : EnumSelector<ESSAttack>, IParsable<SelectorESSAttack>
{
    public override string GetAssetPath() => "Assets/BundleSources/PawBrawl/SkillSystem/Components/Attack";

    public static implicit operator SelectorESSAttack(ESSAttack value) => new() { m_EnumName = value.ToString() };

    public static string? GetPath(ESSAttack value, bool withFolder) => ((SelectorESSAttack)value).GetPath(withFolder);

    public static SelectorESSAttack Parse(string s, IFormatProvider? provider) => TryParse(s, provider, out var selector) ? selector : throw new FormatException(s);
    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, [MaybeNullWhen(false)] out SelectorESSAttack result) => TryParse(s, out result);
}
