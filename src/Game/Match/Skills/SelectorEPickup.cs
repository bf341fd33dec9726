using System.Diagnostics.CodeAnalysis;

namespace PawBrawl.Match.Skills;

public sealed class SelectorEPickup : EnumSelector<EPickup>, IParsable<SelectorEPickup>
{
    public override string GetAssetPath() => "Assets/BundleSources/PawBrawl/SkillSystem/Components/Pickups";

    public static implicit operator SelectorEPickup(EPickup value) => new() { m_EnumName = value.ToString() };

    public static string? GetPath(EPickup value, bool withFolder) => ((SelectorEPickup)value).GetPath(withFolder);

    public static SelectorEPickup Parse(string s, IFormatProvider? provider) => TryParse(s, provider, out var selector) ? selector : throw new FormatException(s);
    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, [MaybeNullWhen(false)] out SelectorEPickup result) => TryParse(s, out result);
}
