using PawBrawl.Engine.Content;

namespace PawBrawl.Engine.Interface;

/// <summary>Of the toggles in it only one is on. Switched off, it lets all of them be.</summary>
[Requires(typeof(Area))]
public sealed class ToggleGroup : Component
{
    readonly List<Toggle> m_Toggles = [];

    /// <summary>The last one may be turned off.</summary>
    public bool AllowsNone { get; set; }

    public IReadOnlyList<Toggle> Toggles => m_Toggles;

    /// <summary>The one that is on.</summary>
    public Toggle? Chosen => m_Toggles.Find(t => t.IsOn);

    internal void Add(Toggle toggle)
    {
        if (!m_Toggles.Contains(toggle)) m_Toggles.Add(toggle);
    }

    internal void Remove(Toggle toggle) => m_Toggles.Remove(toggle);

    internal bool IsOnlyOn(Toggle toggle) => !m_Toggles.Exists(t => t != toggle && t.IsOn);

    internal void TurnOthersOff(Toggle on, bool tell)
    {
        foreach (var toggle in m_Toggles.ToArray())
        {
            if (toggle == on || !toggle.IsOn) continue;
            if (tell) toggle.IsOn = false;
            else toggle.SetSilently(false);
        }
    }
}
