using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Animation;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Looks;

/// <summary>
/// Shows the effects of its species beside the animator that moves the model, and ends them in time. Clips are shared, so
/// their events are added once for all.
/// </summary>
public sealed class BattleAnimationFXPlayer : TQBehaviour
{
    /// <summary>Seconds; what comes sooner is played once, when the model appears.</summary>
    const float c_StartEventTime = 0.1f;
    const int c_FarthestBuddy = 5;

    static readonly HashSet<BattleAnimationFXData> s_FXEventInited = [];

    readonly Dictionary<BattleAnimationFXData, float> m_FXDuration = [];
    readonly List<(BattleAnimationFXData Data, Action End)> m_WaitingDestruction = [];
    readonly List<BattleAnimationFXData> m_OnceLoopCache = [];
    readonly List<BattleAnimationFXData> m_StartEvents = [];
    EBuddy m_Buddy = EBuddy.None;
    Animator? m_Animator;
    BattleAnimationEventListener? m_Listener;
    string? m_CurrentAnimation;

    /// <summary>With the name of the clip that plays now; none for no clip.</summary>
    public event Action<string?>? OnAnimationChange;

    /// <summary>Ends what waits for this name. Waits for its first user.</summary>
    public void SendFXEvent(string name) => End(data => data.DestroyEvent == name && name.Length > 0);

    public void PlayFX(BattleAnimationFXData data)
    {
        if (Object.GetAbove<UnitNetworker>() is { UnitHider.IsFullyHidden: true }) return; // steps would give it away
        if (data.OncePerLoop)
        {
            if (m_OnceLoopCache.Contains(data)) return;
            m_OnceLoopCache.Add(data);
        }
        if (data.FX != null && data.CreateFX(Object) is { } effect)
            ArrangeEnd(data, () =>
            {
                if (effect != null) effect.Destroy();
            });
        if (data.CreateSFX(Object.Position) is { } sound && data.SFXLoop) ArrangeEnd(data, () => sound.Stop(fade: true));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Buddy = FindBuddy();
        m_Animator = Get<Animator>();
        m_Listener = Get<BattleAnimationEventListener>();
        m_Animator.IsValid("BattleAnimationFXPlayer.Animator");
        if (m_Buddy != EBuddy.None) CreateClipEvents();
        if (m_Listener.IsValid("BattleAnimationFXPlayer.BattleAnimationEventListener") && !World.Options.Headless) m_Listener!.OnFX += PlayFX;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        foreach (var data in m_StartEvents) PlayFX(data);
        m_StartEvents.Clear();
        string? name = m_Animator.Live()?.CurrentClip()?.Name;
        if (name != m_CurrentAnimation) Change(name);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        End(static _ => true);
    }

    void Change(string? name)
    {
        m_CurrentAnimation = name;
        OnAnimationChange?.Invoke(name);
        if (name != null) End(data => data.DestroyAnimation.Contains(name));
        m_OnceLoopCache.RemoveAll(data => data.AnimationName != name);
    }

    EBuddy FindBuddy()
    {
        var above = Object.Parent;
        for (int i = 0; i < c_FarthestBuddy && above != null; i++, above = above.Parent)
            if (above.Get<BuddyManager>() is { } buddy) return buddy.BuddyType;
        return EBuddy.None;
    }

    void CreateClipEvents()
    {
        if (PawBrawlRessourcesHelper.LoadAnimationFXPlayer(m_Buddy) is not { } list)
        {
            TQLog.Error($"{m_Buddy} has no AnimationFXList");
            return;
        }
        if (m_Animator == null) return;
        foreach (var data in list.FXDataTable)
        {
            if (m_Animator.FindClip(data.AnimationName) is not { } clip) continue;
            if (data.FrameEnd > 0 && data.Frame < data.FrameEnd) m_FXDuration[data] = (data.FrameEnd - data.Frame) / clip.FrameRate;
            float time = data.Frame / clip.FrameRate;
            if (time < c_StartEventTime)
            {
                if (!World.Options.Headless) m_StartEvents.Add(data);
            }
            else if (s_FXEventInited.Add(data))
            {
                clip.AddEvent(time, "FX", data);
                if (data.CreateHitEvent) clip.AddEvent(time, "Hit");
            }
        }
    }

    /// <summary>Whatever comes first ends it; ending it again does nothing.</summary>
    void ArrangeEnd(BattleAnimationFXData data, Action end)
    {
        if (m_FXDuration.TryGetValue(data, out float seconds)) CoroutineManager.Delay(seconds, end);
        if (data.DestroyAnimation.Length > 0 || data.DestroyEvent.Length > 0) m_WaitingDestruction.Add((data, end));
    }

    void End(Func<BattleAnimationFXData, bool> isOver)
    {
        for (int i = m_WaitingDestruction.Count - 1; i >= 0; i--)
        {
            var (data, end) = m_WaitingDestruction[i];
            if (!isOver(data)) continue;
            m_WaitingDestruction.RemoveAt(i);
            end();
        }
    }
}
