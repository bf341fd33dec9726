namespace PawBrawl.Data.Items;

/// <summary>A text by language, from the catalog.</summary>
public sealed class LocalizedPropertyData(IDictionary<string, string> texts)
{
    const string c_Neutral = "NEUTRAL";

    readonly Dictionary<string, string> m_Texts = new(texts);

    /// <summary>In the player's language, else the one for all languages.</summary>
    public string Text
    {
        get
        {
            string culture = DisplayHelper.CurrentCultureInfo.Name;
            if (m_Texts.TryGetValue(culture, out var text) || m_Texts.TryGetValue(c_Neutral, out text)) return text;
            TQLog.Error($"Localized text for current culture {culture} and {c_Neutral} not found");
            return "";
        }
    }

    public override string ToString() => Text;
}
