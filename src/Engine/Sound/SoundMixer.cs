using PawBrawl.Engine.Sound.Synthesis;

namespace PawBrawl.Engine.Sound;

/// <summary>Adds up all that plays: sounds into buses, buses into the master, one room and one limiter behind them.</summary>
sealed class SoundMixer
{
    /// <summary>Equal sounds at once; the oldest makes room.</summary>
    const int c_Equal = 4;

    /// <summary>Samples within which an equal sound is not heard twice: many at once would only be loud.</summary>
    const int c_Apart = SoundFormat.SampleRate / 20;

    /// <summary>The music is down in 40 ms and up again in .4 s.</summary>
    const float c_DuckDown = .13f, c_DuckUp = .013f;

    readonly SoundBus[] m_Buses;
    readonly float[] m_Scratch = new float[StereoBlock.Length];
    readonly StereoBlock m_Output = new();
    readonly Room m_Room = new();
    readonly Limiter m_Limiter = new();
    readonly List<SoundInstance> m_Ended = [];
    int m_Read = StereoBlock.Length;
    float m_Duck = 1, m_Hush = 1;

    public SoundMixer()
    {
        m_Buses = new SoundBus[Enum.GetValues<ESoundBus>().Length];
        foreach (var name in Enum.GetValues<ESoundBus>()) m_Buses[(int)name] = new(this, name, ParentOf(name));
    }

    /// <summary>Held while a block is mixed, and by whoever changes what it reads.</summary>
    public Lock Gate { get; } = new();

    public List<SoundInstance> Playing { get; } = [];

    /// <summary>Started, but their recordings are still being made. Main thread only.</summary>
    public List<SoundInstance> Waiting { get; } = [];

    /// <summary>Samples played since the start.</summary>
    public long Clock { get; private set; }

    /// <summary>dB by which the limiter had to step in at most.</summary>
    public double Squeezed => m_Limiter.Most;

    public SoundBus this[ESoundBus name] => m_Buses[(int)name];

    SoundBus? ParentOf(ESoundBus name) => name switch
    {
        ESoundBus.Master => null,
        ESoundBus.Ambient or ESoundBus.Player or ESoundBus.Sfx or ESoundBus.Interface => this[ESoundBus.Effects],
        _ => this[ESoundBus.Master],
    };

    public void Begin(SoundInstance instance)
    {
        lock (Gate)
        {
            if (!instance.Loops)
            {
                var equal = 0;
                for (var i = Playing.Count - 1; i >= 0; i--)
                {
                    if (Playing[i].Name != instance.Name) continue;
                    if (Clock - Playing[i].Begun < c_Apart)
                    {
                        m_Ended.Add(instance);
                        return;
                    }
                    if (++equal >= c_Equal) Playing[i].Stop();
                }
            }
            instance.Begun = Clock;
            Playing.Add(instance);
        }
    }

    /// <summary>Lets go of a playing without telling anyone, so that it can begin anew.</summary>
    public void Forget(SoundInstance instance)
    {
        lock (Gate)
        {
            Playing.Remove(instance);
            m_Ended.Remove(instance);
        }
    }

    /// <summary>Takes those that have ended since the last call.</summary>
    public void TakeEnded(List<SoundInstance> into)
    {
        lock (Gate)
        {
            into.AddRange(m_Ended);
            m_Ended.Clear();
        }
    }

    /// <summary>Writes the next samples, left and right in turn.</summary>
    public void Read(Span<float> samples)
    {
        while (samples.Length > 1)
        {
            if (m_Read == StereoBlock.Length)
            {
                lock (Gate) MixBlock();
                m_Read = 0;
            }
            var count = Math.Min(samples.Length / 2, StereoBlock.Length - m_Read);
            for (var i = 0; i < count; i++)
            {
                samples[i * 2] = m_Output.Left[m_Read + i];
                samples[i * 2 + 1] = m_Output.Right[m_Read + i];
            }
            m_Read += count;
            samples = samples[(count * 2)..];
        }
    }

    /// <summary>Lets time pass without a device: fades and sounds go on and end as if they were heard.</summary>
    public void Skip(int samples)
    {
        lock (Gate)
        {
            for (var i = Playing.Count - 1; i >= 0; i--)
                if (!Playing[i].Skip(samples)) EndAt(i);
            Clock += samples;
        }
    }

    void EndAt(int i)
    {
        m_Ended.Add(Playing[i]);
        Playing.RemoveAt(i);
    }

    static void Duck(ref float level, double by)
    {
        var wanted = Decibels.ToGain(-by);
        level += (wanted - level) * (wanted < level ? c_DuckDown : c_DuckUp);
    }

    /// <summary>A sound that fails ends with that, and the others go on.</summary>
    void MixAt(int i)
    {
        var goesOn = false;
        try { goesOn = Playing[i].Mix(m_Scratch); }
        finally { if (!goesOn) EndAt(i); }
    }

    void MixBlock()
    {
        double music = 0, world = 0;
        for (var i = Playing.Count - 1; i >= 0; i--)
        {
            music = Math.Max(music, Playing[i].Family.Duck);
            world = Math.Max(world, Playing[i].Family.Hush);
            MixAt(i);
        }
        Duck(ref m_Duck, music);
        Duck(ref m_Hush, world);

        var master = this[ESoundBus.Master];
        for (var name = ESoundBus.Ambient; name <= ESoundBus.Interface; name++) this[name].PassOn(this[ESoundBus.Effects].Sum, name == ESoundBus.Interface ? 1 : m_Hush);
        this[ESoundBus.Effects].PassOn(master.Sum);
        this[ESoundBus.Music].PassOn(master.Sum, m_Duck);
        if (master.ReverbSend > 0) master.Sum.AddToSends(master.Sum, master.ReverbSend, master.ReverbSend);
        m_Room.Run(master.Sum, this[ESoundBus.Reverb].Sum);
        this[ESoundBus.Reverb].PassOn(master.Sum);

        m_Output.Clear();
        master.PassOn(m_Output);
        m_Limiter.Run(m_Output.Left, m_Output.Right);
        m_Output.Touch();
        Clock += StereoBlock.Length;
    }
}
