using System.Diagnostics.CodeAnalysis;

namespace PawBrawl.Match.Skills;

public sealed class SelectorESpell : EnumSelector<ESpell>, IParsable<SelectorESpell>
{
    public override string GetAssetPath() => "Assets/BundleSources/PawBrawl/SkillSystem/Components/Spells";

    public static implicit operator SelectorESpell(ESpell value) => new() { m_EnumName = value.ToString() };

    public static string? GetPath(ESpell value, bool withFolder) => ((SelectorESpell)value).GetPath(withFolder);

    public static SelectorESpell Parse(string s, IFormatProvider? provider) => TryParse(s, provider, out var selector) ? selector : throw new FormatException(s);
    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, [MaybeNullWhen(false)] out SelectorESpell result) => TryParse(s, out result);
}
