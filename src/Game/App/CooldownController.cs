namespace PawBrawl.App;

/// <summary>Cooldowns of one owner, by any key. Their time runs only while the owner updates this.</summary>
public sealed class CooldownController : TQObject
{
    const string c_Error = "Error";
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

    public void StartCooldown(object key) => SetStart(key, m_CurrentTime, nameof(StartCooldown));

    /// <summary>Makes it ready.</summary>
    public void ResetCooldown(object key) => SetStart(key, c_LongAgo, nameof(ResetCooldown));

    /// <summary>Negative infinity before the first start.</summary>
    public float GetStart(object key) => m_StartTab.GetValueOrDefault(key, float.NegativeInfinity);

    /// <summary>Negative once it has elapsed.</summary>
    public float GetRemainingTime(object key) =>
        m_StartTab.TryGetValue(key, out float start) && m_CooldownTab.TryGetValue(key, out float cooldown) ? cooldown - (m_CurrentTime - start) : 0;

    /// <param name="tolerence">Counts as ready so many seconds early.</param>
    public bool IsReady(object key, float tolerence = 0, bool returnTrueIfNotExist = false) =>
        m_CooldownTab.TryGetValue(key, out float cooldown) ? m_CurrentTime - GetStart(key) > cooldown - tolerence : returnTrueIfNotExist;

    void SetStart(object key, float time, string operation)
    {
        if (m_CooldownTab.ContainsKey(key)) m_StartTab[key] = time;
        else TQLog.LogRed(c_Error, $"Cooldown.{operation} failed : Cooldown not registered. object: {key}");
    }
}
