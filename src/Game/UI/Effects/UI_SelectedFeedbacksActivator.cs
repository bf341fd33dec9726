using PawBrawl.Engine.Interface.Events;
using PawBrawl.UI.Motion;

namespace PawBrawl.UI.Effects;

/// <summary>Plays sequences when its control is selected, and when the selection moves on. Waits for its first user.</summary>
public sealed class UI_SelectedFeedbacksActivator : FeedbacksBaseActivator, ISelected, IDeselected
{
    [Setting] bool m_MirrorAnimWhenUnselected = true;
    [Setting] bool m_TurnTextBold;
    bool m_Started;
    bool? m_Waiting;

    public static string OnEventName => "_SELECTED";
    public static string OffEventName => "_UNSELECTED";

    void ISelected.OnSelected() => Tell(true);
    void IDeselected.OnDeselected() => Tell(false);

    public void StartFeedbacks(bool selected)
    {
        PlayFeedbacks(m_MirrorAnimWhenUnselected && !selected, selected ? OnEventName : OffEventName, null);
        if (m_TurnTextBold) Object.SetTextsBold(selected);
    }

    protected override void OnStart()
    {
        base.OnStart();
        m_Started = true;
        if (m_Waiting is { } selected) StartFeedbacks(selected);
    }

    /// <summary>What comes before the first frame is played in it.</summary>
    void Tell(bool selected)
    {
        if (m_Started) StartFeedbacks(selected);
        else m_Waiting = selected;
    }
}
