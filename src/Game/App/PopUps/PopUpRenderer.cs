using PawBrawl.Engine.Interface;
using PawBrawl.Services.Platform;
using PawBrawl.Services.Props;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Buttons;

namespace PawBrawl.App.PopUps;

/// <summary>Fills a pop-up's template and turns presses on its buttons into answers. Every button begins hidden.</summary>
public sealed class PopUpRenderer(SceneObject guiPrefab) : TQObject
{
    /// <summary>The order in which a button's name is tested.</summary>
    static readonly EPopUpButton[] s_Answers = [EPopUpButton.Cancel, EPopUpButton.Retry, EPopUpButton.Validate, EPopUpButton.Close, EPopUpButton.Home, EPopUpButton.NextLevel];

    readonly SceneObject?[] m_Buttons = new SceneObject?[(int)EPopUpButton.Count];
    SceneObject? m_TitleArea;
    Text? m_Text, m_DebugText, m_Title, m_ToggleText;
    Toggle? m_Toggle;
    TextSizer? m_TextSizer, m_DebugTextSizer;

    public event Action<EPopUpButton>? OnPopUpButton;
    public event Action<bool>? OnPopUpToggle;

    public override void Initialize()
    {
        base.Initialize();
        (m_Text, m_TextSizer) = FindText("PopUpText");
        (m_DebugText, m_DebugTextSizer) = FindText("DebugText");
        m_Title = guiPrefab.Find("Title")?.Get<Text>();
        m_TitleArea = guiPrefab.Find("TitleArea");
        m_ToggleText = guiPrefab.Find("ToggleLabel")?.Get<Text>();
        m_Toggle = guiPrefab.Find("LoginToggle")?.Get<Toggle>();
        // Where "no" is an answer like any other, the template says what leads back.
        bool knowsWayBack = guiPrefab.GetAll<Button>().Any(static button => button.LeadsBack);
        for (var button = EPopUpButton.Cancel; button < EPopUpButton.Count; button++)
        {
            m_Buttons[(int)button] = guiPrefab.FindAll(button.ToString()).FirstOrDefault();
            if (!knowsWayBack && button is (EPopUpButton.Cancel or EPopUpButton.Close) && m_Buttons[(int)button].Live()?.Get<Button>() is { } no) no.LeadsBack = true;
            ActivateButton(button, false);
        }
    }

    public override void Shutdown()
    {
        base.Shutdown();
        OnPopUpButton = null;
    }

    public bool IsActive(EPopUpButton button) => m_Buttons[(int)button] is { } o && o && o.Active;

    public void ActivateButton(EPopUpButton button, bool active)
    {
        if (m_Buttons[(int)button] is { } o && o) o.SetActive(active);
    }

    /// <summary>In place of the template's own words. Nothing changes without any.</summary>
    public void SetAnswer(EPopUpButton button, string? text)
    {
        if (!string.IsNullOrEmpty(text) && m_Buttons[(int)button].Live()?.GetBelow<Text>(includeInactive: true) is { } caption) caption.Value = text;
    }

    public void SetText(string? text) => Write(m_Text, m_TextSizer, text);
    public void SetDebugText(string? text) => Write(m_DebugText, m_DebugTextSizer, text);
    public void SetLocalizedText(string textId) => SetText(Localization.GetLocalizedText(textId));

    public void SetTitle(string? title)
    {
        if (!string.IsNullOrWhiteSpace(title) && m_Title != null) m_Title.Value = title;
        else if (m_TitleArea != null) m_TitleArea.SetActive(false);
    }

    public void SetToggleText(string? text)
    {
        if (!string.IsNullOrEmpty(text) && m_ToggleText != null) m_ToggleText.Value = text;
    }

    public void SetToggleState(bool isOn) => m_Toggle.Live()?.SetSilently(isOn);

    public Text? GetText() => m_Text;
    public Text? GetDebugText() => m_DebugText;

    public bool OnUIButton(Button button)
    {
        foreach (var answer in s_Answers)
        {
            if (!button.Name.Contains(answer.ToString())) continue;
            OnPopUpButton?.Invoke(answer);
            return true;
        }
        return false;
    }

    public bool OnUIToggle(Toggle toggle, bool onOff)
    {
        if (!toggle.Name.Contains("LoginToggle")) return false;
        OnPopUpToggle?.Invoke(onOff);
        return true;
    }

    (Text?, TextSizer?) FindText(string name)
    {
        if (guiPrefab.Find(name)?.Get<Text>() is not { } text) return default;
        text.Object.GetOrAdd<TextMeshProLinkHandler>().OnLinkClicked = Links.Open;
        return (text, text.Object.Parent.Live()?.Get<TextSizer>());
    }

    static void Write(Text? text, TextSizer? sizer, string? value)
    {
        if (text == null) return;
        text.Value = value ?? "";
        sizer.Live()?.Refresh();
    }
}
