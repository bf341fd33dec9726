using PawBrawl.Engine.Interface;
using PawBrawl.UI.Effects;
using PawBrawl.UI.Motion;

namespace PawBrawl.Tutorials.Menus;

/// <summary>
/// The task of a lesson and how far the player is with it. A task that is done or dropped leaves by itself; the next one needs a new
/// copy of the template, and until then nothing here does anything.
/// </summary>
public sealed class ObjectiveFTUERenderer : FTUERenderer
{
    const string c_ShowObjectiveAnim = "ShowObjective", c_ObjectiveClearedAnim = "Cleared", c_Information = "ObjectiveInformaion";

    SceneObject? m_Task, m_CurrentObjective, m_ObjectiveCleared, m_ObjectiveProgression;
    Text? m_CurrentObjectiveInformation, m_ClearedObjectiveInformation, m_CurrentProgressionGoalText;
    UI_AnimationText? m_CurrentProgressionText;
    float m_Progression;

    public override void InstantiateTemplate(SceneObject template, bool active)
    {
        base.InstantiateTemplate(template, active);
        m_Task = Root;
    }

    public void SetObjectiveInformation(string text)
    {
        if (m_CurrentObjectiveInformation != null) m_CurrentObjectiveInformation.Value = text;
        if (m_ClearedObjectiveInformation != null) m_ClearedObjectiveInformation.Value = text;
    }

    /// <summary>Both numbers, or none: a task without a goal only shows its words.</summary>
    public void SetObjectiveProgression(string? progression, string? goal)
    {
        m_ObjectiveProgression.Live()?.SetActive(!string.IsNullOrEmpty(progression) && !string.IsNullOrEmpty(goal));
        m_Progression = float.TryParse(progression, out float value) ? value : 0;
        if (m_CurrentProgressionText.Live()?.Get<Text>() is { } count) count.Value = progression ?? "";
        if (m_CurrentProgressionGoalText != null) m_CurrentProgressionGoalText.Value = goal ?? "";
    }

    /// <summary>Counts up to a number.</summary>
    public void UpdateObjectiveProgression(string progression)
    {
        if (m_CurrentProgressionText == null) return;
        if (!float.TryParse(progression, out float value)) m_CurrentProgressionText.Get<Text>()!.Value = progression;
        else
        {
            m_CurrentProgressionText.Play("{0}", m_Progression, value);
            m_Progression = value;
        }
    }

    public void ShowObjective()
    {
        if (m_Task == null) return;
        m_CurrentObjective.Live()?.SetActive(true);
        m_ObjectiveCleared.Live()?.SetActive(false);
        m_Task.SetActive(true);
        AnimActivator.PlayAnimations(m_Task, c_ShowObjectiveAnim);
    }

    /// <summary>The copy in use is gone at once.</summary>
    public void Drop()
    {
        if (m_Task != null) LetGo().Destroy();
    }

    /// <summary>Done: it turns green.</summary>
    /// <param name="delay">Seconds until it leaves.</param>
    public void ObjectiveCleared(float delay)
    {
        if (m_Task == null || m_ObjectiveCleared == null) return;
        m_CurrentObjective.Live()?.SetActive(false);
        m_ObjectiveCleared.SetActive(true);
        new SoundEvent(EFmodEvent.Menu_ButtonPress_Confirm).Play();
        var (task, cleared) = (LetGo(), m_ObjectiveCleared);
        AnimActivator.PlayAnimations(cleared, c_ObjectiveClearedAnim, onEndAnimation: () => HideObjective(task, delay));
    }

    /// <summary>Dropped without being done.</summary>
    public void HideObjective()
    {
        if (m_Task != null) HideObjective(LetGo(), 0);
    }

    static void HideObjective(SceneObject task, float delay) => CoroutineManager.Delay(delay, () => RemoveObjective(task));

    static void RemoveObjective(SceneObject task)
    {
        if (task != null) AnimActivator.PlayAnimations(task, c_ShowObjectiveAnim, mirrored: true, () => task.Live()?.Destroy());
    }

    protected override void FindComponents()
    {
        base.FindComponents();
        m_CurrentObjective = Root!.Find("CurrentObjective");
        m_ObjectiveCleared = Root.Find("ObjectiveCleared");
        m_ObjectiveProgression = Root.Find("ObjectiveProgression");
        m_CurrentObjectiveInformation = m_CurrentObjective.Live()?.Find(c_Information)?.Get<Text>();
        m_ClearedObjectiveInformation = m_ObjectiveCleared.Live()?.Find(c_Information)?.Get<Text>();
        m_CurrentProgressionText = Root.Find("ProgressionText")?.Get<UI_AnimationText>();
        m_CurrentProgressionGoalText = Root.Find("ObjectiveProgressionGoal")?.Get<Text>();
    }

    /// <summary>The task leaves the screen by itself from now on; this renderer is free for the next one.</summary>
    SceneObject LetGo()
    {
        var task = m_Task!;
        m_Task = null;
        return task;
    }
}
