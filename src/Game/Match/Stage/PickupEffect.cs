using PawBrawl.UI.Effects;

namespace PawBrawl.Match.Stage;

/// <summary>
/// Flies what is seen of a collected pickup to whoever took it. Of the two sequences below it the first plays while it
/// lies on the ground, the second is the flight.
/// </summary>
public sealed class PickupEffect : TQBehaviour
{
    TQFeedbacks[] m_Feedbacks = [];
    FeedbackDestination? m_DestFeedback;

    /// <param name="arrived">Also called when it is switched off on its way.</param>
    public void MoveTo(SceneObject destination, Action arrived)
    {
        if (m_DestFeedback == null)
        {
            arrived();
            return;
        }
        m_Feedbacks[0].Enabled = false;
        m_DestFeedback.Destination = destination;
        var flight = m_Feedbacks[1];
        flight.OnTotalComplete += Arrive;
        flight.PlayFeedbacks();

        void Arrive()
        {
            flight.OnTotalComplete -= Arrive;
            arrived();
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Feedbacks = [.. Object.GetAll<TQFeedbacks>(includeInactive: true)];
        m_DestFeedback = m_Feedbacks.ElementAtOrDefault(1).Live()?.Get<FeedbackDestination>();
        if (m_DestFeedback.IsValid("PickupEffect m_Feedbacks") && m_DestFeedback!.Target == null) m_DestFeedback.Target = Object;
    }
}
