using System.Diagnostics.CodeAnalysis;

namespace PawBrawl.Match.Skills;

public sealed class SelectorEProjectile : EnumSelector<EProjectile>, IParsable<SelectorEProjectile>
{
    public override string GetAssetPath() => "Assets/BundleSources/PawBrawl/SkillSystem/Components/Projectiles";

    public static implicit operator SelectorEProjectile(EProjectile value) => new() { m_EnumName = value.ToString() };

    public static string? GetPath(EProjectile value, bool withFolder) => ((SelectorEProjectile)value).GetPath(withFolder);

    public static SelectorEProjectile Parse(string s, IFormatProvider? provider) => TryParse(s, provider, out var selector) ? selector : throw new FormatException(s);
    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, [MaybeNullWhen(false)] out SelectorEProjectile result) => TryParse(s, out result);
}
