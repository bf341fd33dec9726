using PawBrawl.Engine.Interface;
using PawBrawl.Match.Announcements;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Units;
using PawBrawl.UI.Motion;

namespace PawBrawl.Match.Hud.Displays;

/// <summary>Tells for a moment who has taken the lead. Not between two.</summary>
public sealed class MVPLeader : TQBehaviour
{
    const string c_AnimatorState = "LeaderDisplay";

    SceneObject m_Leader = null!;
    Text m_LeaderNameText = null!, m_LeaderCrystalCountAnim = null!;
    VoduzNetworker? m_CurrentLeader;
    int m_LeaderCurrentCrystalCount = -1;
    bool m_Waits;

    public void SetLeader(VoduzNetworker? avatar)
    {
        if (VoduzNetworker.Players.Count <= 2 || avatar == null || avatar == m_CurrentLeader) return;
        m_CurrentLeader = avatar;
        RefreshLeaderName();
        PlayLeaderDisplayAnimation();
        RefreshLeaderScore();
    }

    public void RefreshLeaderScore()
    {
        int score = m_CurrentLeader != null && GlobalScoreManager.Instance.Live() is { } scores ? scores.GetScore(m_CurrentLeader) : 0;
        if (score == m_LeaderCurrentCrystalCount) return;
        m_LeaderCurrentCrystalCount = score;
        if (m_LeaderCrystalCountAnim != null) m_LeaderCrystalCountAnim.Value = DisplayHelper.DisplayWithThousandsSeparator(score, "n0");
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindGameObject(out m_Leader, "LeaderContainer", setActive: false);
        FindComponent(out m_LeaderNameText, "LeaderNameText");
        FindComponent(out m_LeaderCrystalCountAnim, "LeaderCrystalText");
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (GlobalScoreManager.Instance.Live() is not { } scores) return;
        scores.OnCurrentLeaderChange += SetLeader;
        scores.OnScoreUpdate += RefreshLeaderScore;
        RefreshLeaderScore();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_Leader == null || m_Leader.Active == m_Waits || UIAnnouncementManager.IsShowing(EAnnouncementType.Big) == m_Waits) return;
        if (m_Waits) PlayLeaderDisplayAnimation();
        else
        {
            m_Leader.SetActive(false);
            m_Waits = true;
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (GlobalScoreManager.Instance.Live() is not { } scores) return;
        scores.OnCurrentLeaderChange -= SetLeader;
        scores.OnScoreUpdate -= RefreshLeaderScore;
    }

    void RefreshLeaderName()
    {
        if (m_LeaderNameText != null) m_LeaderNameText.Value = TopPlayersIndicatorUI.GetPlayerName(m_CurrentLeader);
    }

    void PlayLeaderDisplayAnimation()
    {
        m_Waits = UIAnnouncementManager.IsShowing(EAnnouncementType.Big);
        if (m_Leader == null || m_Waits || GameplayEventsManager.Instance.Live() is { IsGameOver: true }) return;
        m_Leader.SetActive(true);
        AnimActivator.PlayAnimations(m_Leader, c_AnimatorState, onEndAnimation: () => m_Leader.Live()?.SetActive(false));
    }
}
