using System.Collections;
using PawBrawl.App.Scenes;
using PawBrawl.Engine.Interface;

namespace PawBrawl.App.Collectables;

/// <summary>Lights the stars that the player has earned, one after the other. Waits for its first user.</summary>
public sealed class StarsComponent : Component
{
    [Setting] float m_InitialDelay = 0.75f;
    [Setting] float m_TimeUnlockNextStar = 0.3f;
    List<Toggle> m_Stars = [];
    Routine? m_Routine;

    public void UnlockStars()
    {
        m_Routine?.Stop();
        m_Routine = StartRoutine(UnlockInTurn());
    }

    /// <summary>All at once.</summary>
    public void PassAnim()
    {
        if (!EnabledInHierarchy) return;
        m_Routine?.Stop();
        for (int i = 0; i < Earned; i++) m_Stars[i].IsOn = true;
    }

    public void ResetStars()
    {
        foreach (var star in m_Stars) star.IsOn = false;
    }

    protected override void OnCreate()
    {
        m_Stars = [.. Object.GetAll<Toggle>(includeInactive: true).OrderBy(t => t.Name, StringComparer.Ordinal)];
        ResetStars();
    }

    protected override void OnStart() => UnlockStars();

    int Earned => Math.Min(ScoreManager.Instance.Live()?.UnlockedStars ?? 0, m_Stars.Count);

    IEnumerator UnlockInTurn()
    {
        yield return Wait.Seconds(m_InitialDelay);
        for (int i = 0; i < Earned; i++)
        {
            m_Stars[i].IsOn = true;
            yield return Wait.Seconds(m_TimeUnlockNextStar);
        }
    }
}
