/*
 * Builds the credits from two JSON files, one for everybody and one for the partners. OnCreate
 * loads and parses both, and OnStart calls CreateUI, which lays out the list that PartnersOnly
 * chooses. Since both lists are kept, CreateUI can be called again to change between them without
 * reading a file.
 */
using Newtonsoft.Json;
using PawBrawl.App.Panels;
using PawBrawl.Engine.Interface;
using PawBrawl.Services.Platform;
using PawBrawl.Services.Props;

namespace PawBrawl.Menus.Settings;

/// <summary>The names of those who made the game, as two files list them.</summary>
public sealed class CreditsUI : ProceduralViewUI
{
    const string c_Path = "Localization/Credits/";
    const int c_SpacesAtEnd = 5;

    /// <summary>
    /// Indexed by ECredits. A list stays empty when its file is missing or broken, and the screen
    /// then has no names.
    /// </summary>
    readonly List<Group>[] m_ParsedJsons = [[], []];
    readonly List<TextMeshProLinkHandler> m_LinkHandlers = [];

    /// <summary>
    /// The member names are also the file names under c_Path, so renaming one means renaming its
    /// file. Count ends the loop and has no file.
    /// </summary>
    enum ECredits { Credits, Partners, Count }

    /// <summary>
    /// These two mirror the JSON, so their property names must match its keys. Each nullable part
    /// may be absent and is then skipped.
    /// </summary>
    sealed record Group(string? Company, bool Localize, List<Section>? Details);
    sealed record Section(string? Title, bool Localize, List<string>? People);

    /// <summary>Those who helped, in place of all.</summary>
    [NotSetting] public bool PartnersOnly { get; set; }

    public void CreateUI()
    {
        // Texts are recycled below, and one used again must not keep the link action of its former
        // content.
        foreach (var handler in m_LinkHandlers) handler.OnLinkClicked = null;
        RecycleUIElements();
        foreach (var group in m_ParsedJsons[(int)(PartnersOnly ? ECredits.Partners : ECredits.Credits)])
        {
            if (group.Company != null) CreateTitle(group.Company, group.Localize);
            foreach (var section in group.Details ?? []) Write(section);
        }
        for (int i = 0; i < c_SpacesAtEnd; i++) CreateSpace();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        for (var list = ECredits.Credits; list < ECredits.Count; list++)
            if (Misc.LoadAsset<TextAsset>(c_Path + list) is { } file) m_ParsedJsons[(int)list] = Parse(file.Text);
            else ((object?)null).IsValid(c_Path + list);
        ActivateView(true);
    }

    protected override void OnStart()
    {
        base.OnStart();
        CreateUI();
    }

    /// <summary>
    /// A button with an underscore in its name counts as handled, although nothing more is done for
    /// it here.
    /// </summary>
    protected override bool OnUIButton(Button button) => base.OnUIButton(button) || button.Name.Contains('_');

    /// <summary>Nobody, when the file is broken.</summary>
    static List<Group> Parse(string json)
    {
        try { return JsonConvert.DeserializeObject<List<Group>>(json) ?? []; }
        catch (JsonException e)
        {
            TQLog.Error(e);
            return [];
        }
    }

    void Write(Section section)
    {
        if (section.Title != null) CreateSubTitle(section.Title, section.Localize);
        if (section.People == null) return;
        foreach (string person in section.People)
        {
            // A dollar sign stands for a line break: "A$B" is written on two lines. It is replaced
            // after the name has been looked up, so the lookup still gets the name as the file has
            // it.
            if (CreateCategory(Localization.NameOf(person).Replace('$', '\n')) is not { } text) continue;
            var handler = text.Object.GetOrAdd<TextMeshProLinkHandler>();
            handler.OnLinkClicked = Links.Open;
            m_LinkHandlers.Add(handler);
        }
        CreateSpace();
    }
}
