/*
 * Animates the rank gauge from the points before a match to those after it. OnSetRoot finds the
 * parts and shows the old standing; StartAnimation shows it again, plays the opening animation and
 * then starts Move, which feeds SetGauge a point value each frame. When that value leaves the
 * present rank, ChangeRank raises OnRankUpdated and reads the next pair of ranks. A listener may
 * halt the movement with StopAnimation until ResumeAnimation is called.
 */
using System.Collections;
using System.Globalization;
using PawBrawl.App.League;
using PawBrawl.App.Panels;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Motion;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.League;

/// <summary>The way from one rank of the league to the next, on which the points of the last match move the player.</summary>
public sealed class ZenithLeagueScoreProgression : StateRenderer
{
    const float c_Delay = 0.8f, c_Duration = 1;

    Image? m_CurrentRankImage, m_NextRankImage, m_MaskFiller;
    Text? m_RankAmountText, m_NextRankText;
    Routine? m_ScoreCoroutine;
    /// <summary>
    /// The ends of the gauge: the present rank and the one above it, also when points are lost.
    /// </summary>
    ZenithLeagueRankData? m_OldRankData, m_NextRankData;
    /// <summary>
    /// m_NextRankType is the rank the player is moving to, so on the way down it lies below
    /// m_OldRankType.
    /// </summary>
    EZenithLeagueRankType m_OldRankType, m_NextRankType;
    bool m_IsLevelUp, m_StopAnim;

    /// <summary>The way ends at both ends; the last rank is told once.</summary>
    bool m_IsAtEnd;
    /// <summary>
    /// The extreme defaults stay when a rank has no data, so that the check in Move does not end
    /// the animation for want of a bound.
    /// </summary>
    int m_MinRankScore = int.MinValue, m_MaxRankScore = int.MaxValue;

    /// <summary>A rank was reached or lost; true when it went up.</summary>
    public event Action<EZenithLeagueRankType, bool>? OnRankUpdated;

    public bool CanUpdateRank => m_NextRankType is >= EZenithLeagueRankType.Unranked and <= EZenithLeagueRankType.Diamond;

    public void StartAnimation()
    {
        if (!ZenithLeagueDataManager.IsInstanciated || ZenithLeagueDataManager.Instance.ZenithLeagueScoreUpdate is not { } update) return;
        ShowBefore(update);
        int earned = update.CurrentRankPoints - update.PreviousRankPoints;
        // A gain of 25 reads "+25", a loss of 10 reads " -10" with the sign from the number
        // itself, and no change leaves the text empty.
        if (m_RankAmountText != null) m_RankAmountText.Value = earned == 0 ? "" : earned > 0 ? $"+{earned.ToString(CultureInfo.InvariantCulture)}" : $" {earned.ToString(CultureInfo.InvariantCulture)}";
        // The ??= keeps a second call from starting another movement while the first routine is
        // still held.
        AnimActivator.PlayAnimations(Root, "ScalingRankGauge", onEndAnimation: () => m_ScoreCoroutine ??= CoroutineManager.StartCoroutine(Move(update)));
    }

    /// <summary>
    /// A pause, not an end: Move goes on waking each frame, but its time stands still.
    /// </summary>
    public void StopAnimation() => m_StopAnim = true;
    public void ResumeAnimation() => m_StopAnim = false;

    public override void Shutdown()
    {
        // The routine writes to the parts of this renderer, so it is stopped before the base shuts
        // down.
        CoroutineManager.StopCoroutine(m_ScoreCoroutine);
        m_ScoreCoroutine = null;
        base.Shutdown();
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        m_MinRankScore = ZenithLeagueDataManager.Instance.GetRankData(EZenithLeagueRankType.Unranked)?.RankPointsFrom ?? m_MinRankScore;
        m_MaxRankScore = ZenithLeagueDataManager.Instance.GetRankData(EZenithLeagueRankType.Zenith)?.RankPointsFrom ?? m_MaxRankScore;
        m_CurrentRankImage = Root!.Find("CurrentRankIcon")?.Get<Image>();
        m_NextRankImage = Root!.Find("NextRankIcon")?.Get<Image>();
        m_MaskFiller = Root!.Find("MaskFiller")?.Get<Image>();
        (m_RankAmountText, m_NextRankText) = (Root!.Find("RankAmountText")?.Get<Text>(), Root!.Find("NextRankText")?.Get<Text>());
        if (ZenithLeagueDataManager.Instance.ZenithLeagueScoreUpdate is { } update) ShowBefore(update);
    }

    /// <summary>Where the player stood when the match began.</summary>
    void ShowBefore(ZenithLeagueScoreUpdate update)
    {
        (m_IsAtEnd, m_IsLevelUp) = (false, update.CurrentRankPoints > update.PreviousRankPoints);
        // m_IsLevelUp has to be set before this, because ReadRanks takes its direction from it.
        ReadRanks(update.PreviousRank);
        SetGauge(update.PreviousRankPoints);
    }

    IEnumerator Move(ZenithLeagueScoreUpdate update)
    {
        yield return Wait.Seconds(c_Delay);
        for (float time = 0; time < c_Duration;)
        {
            if (!m_StopAnim)
            {
                time += World.Clock.RealDelta;
                // From 180 to 240 points, half the duration gives 210. The clamp makes the last
                // step land on the final points even if the frame runs past the end.
                float points = float.Lerp(update.PreviousRankPoints, update.CurrentRankPoints, Math.Clamp(time / c_Duration, 0, 1));
                SetGauge(points);
                // Beyond the lowest or highest threshold there is no further rank, so the movement
                // ends once the gauge was set.
                if (points < m_MinRankScore || points > m_MaxRankScore) yield break;
            }
            yield return null;
        }
    }

    void SetGauge(float points)
    {
        if (m_MaskFiller == null || m_OldRankData == null || m_NextRankData == null) return;
        // Going up, the rank changes above its upper bound, and going down, below its lower one.
        // One call changes one rank at most, so a leap over two ranks needs two frames. A missing
        // bound compares as false and changes nothing.
        if (m_IsLevelUp ? points > m_OldRankData.RankPointsTo : points < m_OldRankData.RankPointsFrom) ChangeRank();
        // Read after ChangeRank, which may have put in new ranks. An empty or reversed span is
        // refused, as the division below needs a positive one.
        if (m_OldRankData is not { RankPointsFrom: { } from } || m_NextRankData is not { RankPointsFrom: { } to } || to <= from) return;
        m_MaskFiller.FillAmount = Math.Clamp((points - from) / (to - from), 0, 1);
        // Rounded up, so 49.6 missing points are told as 50, and never less than 0.
        if (m_NextRankText != null) m_NextRankText.Value = Localization.GetLocalizedText("ResultScreen.NextRank", Math.Max(0, (int)MathF.Ceiling(to - points)));
    }

    void ChangeRank()
    {
        if (m_IsAtEnd) return;
        // Raised before ReadRanks, which overwrites m_NextRankType. Listeners may pause the gauge
        // here; the current SetGauge call still finishes.
        OnRankUpdated?.Invoke(m_NextRankType, m_IsLevelUp);
        if (CanUpdateRank) ReadRanks(m_NextRankType);
        else m_IsAtEnd = true;
    }

    /// <summary>The gauge always runs from the present rank to the one above it.</summary>
    void ReadRanks(EZenithLeagueRankType rank)
    {
        (m_OldRankType, m_NextRankType) = (rank, rank + (m_IsLevelUp ? 1 : -1));
        // Taken from the present rank and not from m_NextRankType: falling from rank 3, the next
        // type is 2 but the gauge runs from 3 to 4.
        var above = m_OldRankType + 1;
        (m_OldRankData, m_NextRankData) = (ZenithLeagueDataManager.Instance.GetRankData(rank), ZenithLeagueDataManager.Instance.GetRankData(above));
        Show(m_CurrentRankImage, rank);
        Show(m_NextRankImage, above);
        m_NextRankText.Live()?.Object.SetActive(above < EZenithLeagueRankType.COUNT);
    }

    static void Show(Image? image, EZenithLeagueRankType rank)
    {
        if (image == null) return;
        // From COUNT on there is no rank to picture, so the image is hidden.
        image.Object.SetActive(rank < EZenithLeagueRankType.COUNT);
        if (rank < EZenithLeagueRankType.COUNT && MainLobbyHelper.GetRankIcon(rank, withPedestal: false) is { } icon) image.Sprite = icon;
    }
}
