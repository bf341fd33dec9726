using PawBrawl.Engine.Interface.Events;

namespace PawBrawl.Engine.Interface;

/// <summary>
/// On or off. The objects "On" and "Off" right below it are shown accordingly; its box may have another style when on.
/// </summary>
public class Toggle : Control, IPointerClick, ISubmit
{
    bool m_IsOn;

    /// <summary>Setting another value tells it; see <see cref="SetSilently"/>.</summary>
    public bool IsOn { get => m_IsOn; set => Set(value, tell: true); }

    /// <summary>At most one of the group is on. Found above it when left out.</summary>
    public ToggleGroup? Group { get; set { field = value; if (IsCreated) Join(); } }

    /// <summary>The box style while on; the same as when off if left out.</summary>
    public string StyleOn { get; set { field = value; Show(); } } = "";

    string m_StyleOff = "";

    /// <summary>Once on, no press turns it off; only another one or the game does.</summary>
    public bool StaysOn { get; set; }

    /// <summary>Only after a real change.</summary>
    public event Action<bool>? Changed;

    public void SetSilently(bool on) => Set(on, tell: false);

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (e.Id >= -1) Turn();
    }

    void ISubmit.OnSubmit() => Turn();

    void Turn()
    {
        if (StaysOn && m_IsOn) return;
        TellPressing();
        if (IsInteractable) IsOn = !m_IsOn;
    }

    void Set(bool on, bool tell)
    {
        if (on == m_IsOn) return;
        if (IsCreated && ActiveGroup is { } group)
        {
            if (!on && !group.AllowsNone && group.IsOnlyOn(this)) return;
            m_IsOn = on;
            // The old one is off, and has said so, before this one reports.
            if (on) group.TurnOthersOff(this, tell);
        }
        m_IsOn = on;
        Show();
        if (tell) Changed?.Invoke(on);
    }

    ToggleGroup? ActiveGroup => m_Joined is { EnabledInHierarchy: true } ? m_Joined : null;
    ToggleGroup? m_Joined;

    /// <summary>The group it belongs to, also while that is switched off.</summary>
    public ToggleGroup? Joined => m_Joined;

    void Join()
    {
        m_Joined.Live()?.Remove(this);
        m_Joined = Group != null ? Group : Object.GetAbove<ToggleGroup>();
        m_Joined.Live()?.Add(this);
    }

    protected override void OnCreate()
    {
        m_StyleOff = Get<Image>()?.Style ?? "";
        Show();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Join();
        if (m_IsOn) ActiveGroup.Live()?.TurnOthersOff(this, tell: false);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        m_Joined.Live()?.Remove(this);
        m_Joined = null;
    }

    void Show()
    {
        if (!IsCreated) return;
        Object.FindPath("On")?.SetActive(m_IsOn);
        Object.FindPath("Off")?.SetActive(!m_IsOn);
        if (StyleOn.Length > 0 && Get<Image>() is { } image) image.Style = m_IsOn ? StyleOn : m_StyleOff;
        Area.MarkDrawing();
    }
}
