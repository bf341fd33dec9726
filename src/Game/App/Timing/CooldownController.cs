namespace PawBrawl.App.Timing;

/// <summary>Waits of one owner by any keys. Its clock runs only while the owner updates it.</summary>
public sealed class CooldownController : TQObject
{
    const float c_LongAgo = -100;

    readonly Dictionary<object, float> m_StartTab = [];
    readonly Dictionary<object, float> m_CooldownTab = [];
    float m_CurrentTime;

    public override void Update()
    {
        base.Update();
        m_CurrentTime += World.Clock.Delta;
    }

    /// <param name="cooldown">Seconds.</param>
    public void RegisterCooldown(object key, float cooldown) => m_CooldownTab[key] = cooldown;

    public void StartCooldown(object key) => Begin(key, m_CurrentTime, nameof(StartCooldown));

    /// <summary>For what was allowed a little early: the rest of the old wait comes on top of the new one.</summary>
    public void StartCooldownAfterLast(object key) => Begin(key, m_CurrentTime + Math.Max(0, GetRemainingTime(key)), nameof(StartCooldownAfterLast));

    /// <summary>Ends the wait.</summary>
    public void ResetCooldown(object key) => Begin(key, c_LongAgo, nameof(ResetCooldown));

    public float GetStart(object key) => m_StartTab.GetValueOrDefault(key, float.NegativeInfinity);

    /// <summary>Below 0 when it is over for so long.</summary>
    public float GetRemainingTime(object key) =>
        m_StartTab.TryGetValue(key, out float start) && m_CooldownTab.TryGetValue(key, out float duration) ? duration - (m_CurrentTime - start) : 0;

    public bool IsReady(object key, float tolerence = 0, bool returnTrueIfNotExist = false) =>
        m_CooldownTab.TryGetValue(key, out float duration) ? m_CurrentTime - GetStart(key) > duration - tolerence : returnTrueIfNotExist;

    void Begin(object key, float start, string operation)
    {
        if (m_CooldownTab.ContainsKey(key)) m_StartTab[key] = start;
        else TQLog.Error($"Cooldown.{operation} failed : Cooldown not registered. object: {key}");
    }
}
