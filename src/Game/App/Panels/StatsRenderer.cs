namespace PawBrawl.App.Panels;

/// <summary>A table of titled values; each row is a copy of its hidden first one.</summary>
public sealed class StatsRenderer : StateRenderer
{
    readonly List<StatRenderer> m_StatRdrs = [];
    SceneObject m_StatRowTemplate = null!;

    public IReadOnlyList<StatRenderer> Rows => m_StatRdrs;

    /// <param name="localizeTitle">The title is the id of a text.</param>
    public void AddStat(string title, string value, bool localizeTitle)
    {
        var row = m_StatRowTemplate.Copy(m_StatRowTemplate.Parent);
        row.SetActive(true);
        var renderer = AddStateRenderer<StatRenderer>(row);
        renderer.Title = localizeTitle ? Localization.GetLocalizedText(title) : title;
        renderer.Value = value;
        m_StatRdrs.Add(renderer);
    }

    public void AddStat(string titleId, float value) => AddStat(titleId, DisplayHelper.DisplayWithThousandsSeparator(value, "N2"), true);
    public void AddStat(string titleId, int value) => AddStat(titleId, DisplayHelper.DisplayWithThousandsSeparator((long)value, "n0"), true);

    protected override void OnSetRoot() => FindGameObject(out m_StatRowTemplate, "StatRowTemplate", setActive: false);
}
