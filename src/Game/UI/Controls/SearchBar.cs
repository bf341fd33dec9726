using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Controls;

/// <summary>A field for what to look for. Its button searches, and clears the search once there is one.</summary>
public sealed class SearchBar : TQBehaviour
{
    Button m_SearchButton = null!, m_ResetButton = null!;
    InputField m_Input = null!;

    /// <summary>Never without words.</summary>
    public event Action<string>? OnSearchRequested;
    public event Action? OnResetRequested;
    public event Action<string>? OnRequestChanged;

    /// <summary>Empties the field; only a change of its words is told.</summary>
    public void Clear()
    {
        ShowReset(false);
        if (m_Input != null) m_Input.Value = "";
    }

    /// <summary>As if the player had typed it.</summary>
    public void Search(string request)
    {
        if (m_Input != null) m_Input.Value = request;
        Search();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_SearchButton, "SearchButton");
        FindComponent(out m_ResetButton, "ResetButton");
        FindComponent(out m_Input, "Inputfield");
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (m_Input != null)
        {
            m_Input.SetSilently("");
            m_Input.Submitted += _ => Search();
            m_Input.Changed += text => OnRequestChanged?.Invoke(text);
        }
        ShowReset(false);
        if (m_SearchButton != null) m_SearchButton.Clicked += Search;
        if (m_ResetButton != null) m_ResetButton.Clicked += Reset;
    }

    void Search()
    {
        string request = m_Input != null ? m_Input.Value.Trim() : "";
        if (request.Length == 0) return;
        OnSearchRequested?.Invoke(request);
        ShowReset(true);
    }

    void Reset()
    {
        OnResetRequested?.Invoke();
        Clear();
    }

    void ShowReset(bool reset)
    {
        if (m_SearchButton == null || m_ResetButton == null) return;
        m_SearchButton.Object.SetActive(!reset);
        m_ResetButton.Object.SetActive(reset);
    }
}
