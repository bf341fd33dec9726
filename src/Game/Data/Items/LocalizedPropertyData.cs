namespace PawBrawl.Data.Items;

/// <summary>A text by language, as the services keep it: cultures like "fr-FR", and "NEUTRAL" for all others.</summary>
public sealed class LocalizedPropertyData : Dictionary<string, string>
{
    const string c_Neutral = "NEUTRAL";

    public LocalizedPropertyData() { }
    public LocalizedPropertyData(IDictionary<string, string> texts) : base(texts) { }

    /// <summary>In the player's language, else the one for all languages.</summary>
    public string GetLocalizedText()
    {
        string culture = DisplayHelper.CurrentCultureInfo.Name;
        if (TryGetValue(culture, out var text) || TryGetValue(c_Neutral, out text)) return text;
        TQLog.Error($"Localized text for current culture {culture} and {c_Neutral} not found");
        return "";
    }

    public override string ToString() => GetLocalizedText();
}
