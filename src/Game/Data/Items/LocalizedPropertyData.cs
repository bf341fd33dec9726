using PawBrawl.Backend.Hosted;
using PawBrawl.Texts;

namespace PawBrawl.Data.Items;

/// <summary>A text by language, as the services keep it: cultures like "fr-FR", and "NEUTRAL" for all others.</summary>
public sealed class LocalizedPropertyData : Dictionary<string, string>
{
    public LocalizedPropertyData() { }
    public LocalizedPropertyData(IDictionary<string, string> texts) : base(texts) { }

    /// <summary>In the player's language, else the one for all languages.</summary>
    public string GetLocalizedText()
    {
        string culture = DisplayHelper.CurrentCultureInfo.Name;
        if (TryGetValue(culture, out var text) || TryGetValue(BackendCatalogItem.c_AllLanguages, out text)) return Localization.Remember(Localization.Culture == Pseudo.c_Culture ? Pseudo.Of(text) : text, GetLocalizedText);
        TQLog.Error($"Localized text for current culture {culture} and {BackendCatalogItem.c_AllLanguages} not found");
        return "";
    }

    public override string ToString() => GetLocalizedText();
}
