namespace PawBrawl.Engine.Animation;

/// <summary>One layer of a running animator: the current state, and older ones that still fade away.</summary>
sealed class AnimatorLayer
{
    const int c_MostPlaying = 4;

    internal struct Playing
    {
        public int State;
        public double Time;
        /// <summary>How much it covers of what came before it.</summary>
        public float Weight;
        public float Fade;
    }

    readonly Animator m_Animator;
    readonly Playing[] m_Playing = new Playing[c_MostPlaying];
    int m_Count;

    public AnimatorLayer(Animator animator, ControllerPlan.Layer plan)
    {
        m_Animator = animator;
        Plan = plan;
        Clips = Array.ConvertAll(plan.States, s => s.Clip.Length > 0 ? animator.FindClip(s.Clip) : null);
    }

    public ControllerPlan.Layer Plan { get; }

    /// <summary>By state.</summary>
    public Clip?[] Clips { get; }

    /// <summary>By state: what its clip moves among the animator's parts.</summary>
    public PartTrack[][] Tracks { get; set; } = [];

    /// <summary>From the oldest that still shows to the current one.</summary>
    public ReadOnlySpan<Playing> Shown => m_Playing.AsSpan(0, m_Count);

    /// <summary>Counts the states entered.</summary>
    public int Visit { get; private set; }

    public ControllerPlan.State? Current => m_Count > 0 ? Plan.States[m_Playing[m_Count - 1].State] : null;
    public Clip? Clip => m_Count > 0 ? Clips[m_Playing[m_Count - 1].State] : null;
    public float Time => m_Count > 0 ? (float)m_Playing[m_Count - 1].Time : 1;

    public int Find(string state) => Array.FindIndex(Plan.States, s => s.Name == state);

    /// <summary>The rules are exchanged; whatever hangs on the current state ends with them.</summary>
    public void Leave()
    {
        if (Current is not { } left) return;
        m_Count = 0;
        Visit++;
        m_Animator.Tell(l => l.OnStateExit(m_Animator, left.Name));
    }

    public void Enter(int state, float fade)
    {
        var left = Current;
        if (fade <= 0) m_Count = 0;
        else if (m_Count == c_MostPlaying)
        {
            Array.Copy(m_Playing, 1, m_Playing, 0, c_MostPlaying - 1);
            m_Playing[0].Weight = 1;
            m_Count--;
        }
        m_Playing[m_Count] = new Playing { State = state, Time = Clips[state] == null ? 1 : 0, Weight = m_Count == 0 ? 1 : 0, Fade = fade };
        m_Count++;
        int visit = ++Visit;
        if (left != null) m_Animator.Tell(l => l.OnStateExit(m_Animator, left.Name));
        if (visit == Visit) m_Animator.Tell(l => l.OnStateEnter(m_Animator, Plan.States[state].Name));
    }

    public void Advance(float delta)
    {
        int last = m_Count - 1; // an event may enter another state
        for (int i = 0; i <= last; i++)
        {
            ref var playing = ref m_Playing[i];
            var clip = Clips[playing.State];
            double from = playing.Time;
            playing.Time += delta * m_Animator.PaceOf(Plan.States[playing.State]) / (clip?.Seconds ?? 1);
            if (playing.Weight < 1) playing.Weight = Math.Min(1, playing.Weight + delta / playing.Fade);
            if (i == last && clip is { Events.Count: > 0 }) RaiseEvents(clip, from, playing.Time);
        }
        if (m_Count > 1 && m_Playing[m_Count - 1].Weight >= 1)
        {
            m_Playing[0] = m_Playing[m_Count - 1];
            m_Count = 1;
        }
    }

    /// <summary>
    /// Takes the first way that is open. One from every state that leads to where we are keeps us there. Triggers in use
    /// are only noted, so that all layers can answer to the same one.
    /// </summary>
    public void Change(HashSet<int> triggers, List<int> used)
    {
        if (m_Count == 0) return;
        int current = m_Playing[m_Count - 1].State;
        foreach (var way in Plan.Ways)
        {
            if (way.From != null && !way.From[current] || Time < way.After || way.On != 0 && !triggers.Contains(way.On) || !Holds(way)) continue;
            if (way.On != 0) used.Add(way.On);
            else if (way.To == current)
            {
                if (way.From == null) return;
                continue;
            }
            Enter(way.To, way.Fade);
            return;
        }
    }

    bool Holds(ControllerPlan.Way way)
    {
        foreach (var condition in way.Conditions)
            if (!m_Animator.Holds(condition)) return false;
        return true;
    }

    /// <summary>By itself, since what it hands on costs memory at each call of the method around it.</summary>
    void TellEvent(string name, object? argument) => m_Animator.Tell(l => l.OnClipEvent(name, argument));

    void RaiseEvents(Clip clip, double from, double to)
    {
        int visit = Visit;
        double round = clip.Loops ? Math.Floor(from) : 0;
        do
        {
            for (int i = 0; i < clip.Events.Count; i++)
            {
                var e = clip.Events[i];
                if (round + e.Time < from || round + e.Time >= to) continue;
                TellEvent(e.Name, e.Argument);
                if (visit != Visit || m_Animator.IsDestroyed) return;
            }
            round++;
        }
        while (clip.Loops && round < to);
    }
}
