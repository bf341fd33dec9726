using System.Diagnostics.CodeAnalysis;

namespace PawBrawl.Match.Skills;

public sealed class SelectorENetworkVFX : EnumSelector<ENetworkVFX>, IParsable<SelectorENetworkVFX>
{
    public override string GetAssetPath() => "Assets/BundleSources/PawBrawl/SkillSystem/Components/FX";

    public static implicit operator SelectorENetworkVFX(ENetworkVFX value) => new() { m_EnumName = value.ToString() };

    public static string? GetPath(ENetworkVFX value, bool withFolder) => ((SelectorENetworkVFX)value).GetPath(withFolder);

    public static SelectorENetworkVFX Parse(string s, IFormatProvider? provider) => TryParse(s, provider, out var selector) ? selector : throw new FormatException(s);
    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, [MaybeNullWhen(false)] out SelectorENetworkVFX result) => TryParse(s, out result);
}
