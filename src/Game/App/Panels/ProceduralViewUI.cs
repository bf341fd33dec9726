/*
 * Builds a view from reusable copies of templates, with one ElementStock for each kind of line.
 * FindComponents fetches the templates and containers; after that the Create methods draw elements
 * through Take and fill in their names and words. RecycleUIElements hands the elements back to the
 * templates' object and forgets what the links stood for. Elements that can't be seen yet wait in
 * m_NotHeard until ActivateView or a later Take finds them visible and registers their controls.
 */
using PawBrawl.App.Cards;
using PawBrawl.Engine.Interface;

namespace PawBrawl.App.Panels;

/// <summary>
/// A view written in code, line by line: titles, properties, buttons, toggles, lists. Each line is a copy of a template
/// below it. To show something else, recycle all and write again. Whoever asks for a kind without a template gets nothing.
/// </summary>
public abstract class ProceduralViewUI : BaseUI
{
    /// <summary>
    /// The places are name, suffix and value: "Speed", " (max)" and 5 read as "Speed (max): 5",
    /// with the 5 in red.
    /// </summary>
    const string c_PropertyFormat = "{0}{1}: <color=red>{2}</color>", c_CategoryFormat = "{0}{1}", c_SubTextFormat = "{0}{1}";

    readonly ElementStock<Text> m_Titles = new(), m_SubTitles = new(), m_Properties = new(), m_Categories = new();
    readonly ElementStock<Area> m_Spaces = new();
    readonly ElementStock<Button> m_Buttons = new();
    readonly ElementStock<Toggle> m_Toggles = new();
    readonly ElementStock<Slider> m_Sliders = new();
    readonly ElementStock<Foldout> m_Foldouts = new();
    /// <summary>
    /// Filled by CreateLink, so a button from CreateButton alone has no entry. A subclass can look
    /// up here what a pressed link stands for.
    /// </summary>
    readonly Dictionary<Button, object> m_ButtonToReference = [];
    SceneObject m_ProceduralView = null!, m_Content = null!, m_Templates = null!;
    Text? m_Title;

    /// <summary>Made while the view was hidden; controls are heard only once they can be seen.</summary>
    readonly List<SceneObject> m_NotHeard = [];

    /// <summary>What each link stands for.</summary>
    protected IReadOnlyDictionary<Button, object> ButtonToReference => m_ButtonToReference;

    public void ActivateView(bool show)
    {
        // Has to come before HearShown, which passes over elements that are not active in the
        // hierarchy.
        SetActive(m_ProceduralView, show);
        HearShown();
    }

    public void SetTitle(string title, bool localizeTitle = false)
    {
        if (m_Title == null) m_Title = CreateTitle(title, localizeTitle);
        else SetText(m_Title, title, localizeTitle);
    }

    public Text? CreateTitle(string titleName, bool localizeName = false) => Write(m_Titles, titleName, Localized(titleName, localizeName));
    public Text? CreateSubTitle(string titleName, bool localizeName = false) => Write(m_SubTitles, titleName, Localized(titleName, localizeName));

    public Text? CreateCategory(string categoryName, bool localizeName = false, string suffix = "") =>
        Write(m_Categories, categoryName + suffix, Localization.Join(c_CategoryFormat, Localized(categoryName, localizeName), suffix));

    /// <summary>
    /// A null value is written as empty text. With localizeValue the value's text is itself looked
    /// up as a localization key.
    /// </summary>
    public Text? CreateProperty(string propertyName, object? propertyValue, bool localizeName = false, bool localizeValue = false, string suffix = "") =>
        Write(m_Properties, propertyName + suffix, Localization.Join(c_PropertyFormat, Localized(propertyName, localizeName), suffix, Localized(propertyValue?.ToString() ?? "", localizeValue)));

    public Area? CreateSpace() => Take(m_Spaces);

    public Button? CreateButton(string btnName, bool localizeName = false, string suffix = "") => Label(Take(m_Buttons), btnName, localizeName, suffix);

    /// <summary>A state that differs from the element's is told like a press.</summary>
    public Toggle? CreateToggle(string toggleName, bool localizeName = false, bool isOn = false, string suffix = "") => Switch(Label(Take(m_Toggles), toggleName, localizeName, suffix), isOn);

    public Foldout? CreateFoldout(string foldoutName, bool localizeName = false, bool isOpen = false, string suffix = "") => Switch(Label(Take(m_Foldouts), foldoutName, localizeName, suffix), isOpen);

    public Slider? CreateSlider(string sliderName, float value)
    {
        var slider = Take(m_Sliders);
        if (slider == null) return null;
        slider.Object.Name = sliderName;
        slider.Value = value;
        return slider;
    }

    /// <summary>A button that stands for something.</summary>
    public Button? CreateLink(object? reference)
    {
        // Nothing to stand for means no button and no entry.
        if (reference.IsNull()) return null;
        var button = CreateButton(GetDisplayNameFromReference(reference!));
        if (button != null) m_ButtonToReference[button] = reference!;
        return button;
    }

    public virtual string GetDisplayNameFromReference(object reference) => reference.ToString() ?? "";

    /// <summary>A link for each of the first values.</summary>
    public void CreateEnumButtonsList<T>(int count) where T : struct, Enum
    {
        // Counts from 0, so it suits enums whose values run on without gaps: a count of 3 gives
        // links for 0, 1 and 2. A number without a member would be shown as that number, unless
        // GetDisplayNameFromReference is overridden.
        for (int i = 0; i < count; i++) CreateLink(Enum.ToObject(typeof(T), i));
    }

    /// <summary>How many there are, then a link for each.</summary>
    public void CreateList<T>(string propertyName, IReadOnlyCollection<T> list, bool localizeName = false, string suffix = "")
    {
        // The number includes null items, though CreateLink makes no button for them: three items
        // with one null read 3 above two links.
        CreateProperty(propertyName, list.Count, localizeName, false, suffix);
        foreach (var item in list) CreateLink(item);
    }

    /// <summary>Empties the view.</summary>
    public void RecycleUIElements()
    {
        m_Titles.Recycle(m_Templates);
        m_SubTitles.Recycle(m_Templates);
        m_Categories.Recycle(m_Templates);
        m_Properties.Recycle(m_Templates);
        m_Spaces.Recycle(m_Templates);
        m_Buttons.Recycle(m_Templates);
        m_Toggles.Recycle(m_Templates);
        m_Sliders.Recycle(m_Templates);
        m_Foldouts.Recycle(m_Templates);
        // The buttons are handed out again later; an entry left here would tie a new plain button
        // to an old thing.
        m_ButtonToReference.Clear();
    }

    protected override void FindComponents()
    {
        base.FindComponents();
        m_Titles.Template = Template<Text>("Title");
        m_SubTitles.Template = Template<Text>("SubTitle");
        m_Properties.Template = Template<Text>("Property");
        m_Categories.Template = Template<Text>("Category");
        m_Spaces.Template = Template<Area>("Space");
        m_Buttons.Template = Template<Button>("Button");
        m_Toggles.Template = Template<Toggle>("Toggle");
        m_Foldouts.Template = Template<Foldout>("Foldout");
        m_Sliders.Template = Template<Slider>("Slider");
        FindGameObject(out m_Content, "Content");
        FindGameObject(out m_Templates, "Templates", setActive: false);
        // Starts hidden until ActivateView shows it.
        FindGameObject(out m_ProceduralView, "ProceduralView", setActive: false);
    }

    /// <summary>
    /// A missing template is stored as null.
    /// </summary>
    T? Template<T>(string name) where T : class => FindComponent<T>(out var template, name) ? template : null;

    T? Take<T>(ElementStock<T> stock) where T : Component
    {
        // Without a content object there is nowhere to put a line, so the Create methods return
        // null.
        if (m_Content == null) return null;
        // The stock reports through m_NotHeard.Add which elements still need registering.
        // HearShown follows at once, so in a visible view they don't have to wait for
        // ActivateView.
        var element = stock.Take(m_Content, m_NotHeard.Add);
        HearShown();
        return element;
    }

    /// <summary>Those that wait among the templates are heard when they are used again.</summary>
    void HearShown() => m_NotHeard.RemoveAll(element =>
    {
        // Returning false keeps a hidden element waiting. True drops it after registering, so the
        // next pass doesn't register it again.
        if (!element.ActiveInHierarchy) return false;
        RegisterUICallback(element, true);
        return true;
    });

    /// <summary>
    /// The object's name gets the raw words and the text the finished ones, so finding a line by
    /// name doesn't depend on the language.
    /// </summary>
    Text? Write(ElementStock<Text> stock, string name, string words)
    {
        var text = Take(stock);
        if (text == null) return null;
        (text.Object.Name, text.Value) = (name, words);
        return text;
    }

    static T? Label<T>(T? control, string name, bool localize, string suffix) where T : Control
    {
        if (control == null) return null;
        // The name stays unlocalized, since handlers may tell controls apart by it: "Delete" with
        // the suffix "2" is named "Delete2" in any language.
        control.Object.Name = name + suffix;
        // Inactive labels count too, because the control may be written while the view is hidden.
        // A control without a label is left as it is, as SetText ignores null.
        SetText(control.Object.GetBelow<Text>(includeInactive: true), string.Format(c_SubTextFormat, Localized(name, localize), suffix));
        return control;
    }

    static T? Switch<T>(T? toggle, bool isOn) where T : Toggle
    {
        // Comes after Label has named the toggle, so a handler told of the change already sees the
        // new name.
        if (toggle != null) toggle.IsOn = isOn;
        return toggle;
    }

    static string Localized(string text, bool localize) => localize ? Localization.GetLocalizedText(text) : text;
}
