using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Match.Bodies.Panels;

/// <summary>The panel over a wild buddy: its name, its age in stars, and a face that tells how hard it is to catch.</summary>
public sealed class BuddyStatsUI : TQBehaviour
{
    readonly Dictionary<EDifficultyQTE, SceneObject> m_DifficultyToHumorObjects = [];
    StarsBar m_StarsBar = null!;
    Text m_NameText = null!;

    public void SetStats(string name, int age, EDifficultyQTE difficulty)
    {
        if (m_NameText != null) m_NameText.Value = name;
        m_StarsBar.Live()?.SetStarCount(age);
        ActiveMatchingHumor(difficulty);
    }

    public void ActiveMatchingHumor(EDifficultyQTE difficulty)
    {
        foreach (var (of, face) in m_DifficultyToHumorObjects) face.SetActive(of == difficulty);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_StarsBar, "StarsBar");
        FindComponent(out m_NameText, "NameText");
        if (!FindGameObject(out var humor, "Humor")) return;
        foreach (var face in humor.Descendants().Prepend(humor))
            if (Enum.TryParse(face.Name, out EDifficultyQTE difficulty)) m_DifficultyToHumorObjects.TryAdd(difficulty, face);
    }
}
