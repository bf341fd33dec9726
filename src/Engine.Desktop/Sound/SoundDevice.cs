using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using PawBrawl.Engine.Sound;
using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Sound;

/// <summary>
/// The computer's loudspeakers. The device plays from a store that a thread of ours fills ahead: while the runtime collects garbage, no code of ours runs, and a
/// device that had to wait for it would fall silent. One at a time.
/// </summary>
public sealed unsafe partial class SoundDevice : ISoundOutput
{
    const int c_BitsPerSample = 8 * sizeof(float), c_Sides = 2;

    /// <summary>
    /// Samples of a side in each half of the store: while one is played, the other is filled. Longer ones bridge longer pauses, but what happens is heard later.
    /// A device may insist on longer ones.
    /// </summary>
    const int c_Half = 1200, c_LongestHalf = 16384;

    /// <summary>
    /// Milliseconds that the sound server of Linux keeps ready of what it has taken from the store. Without this it is asked for 30, which run out again and again
    /// while the machine is busy.
    /// </summary>
    const string c_Ready = "60";

    /// <summary>Milliseconds between two looks at the store.</summary>
    const int c_Look = 2;

    static SoundDevice? s_Used;

    AudioStream m_Stream;
    Thread? m_Filler;
    volatile bool m_Ends;

    public bool Start(SoundPull pull)
    {
        if (s_Used != null) throw new InvalidOperationException("The sound device is in use.");
        if (OperatingSystem.IsLinux())
        {
            SilenceAlsa();
            // Whoever has set it himself knows better.
            SetVariable("PULSE_LATENCY_MSEC", c_Ready, overwrites: 0);
        }
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady()) return false;

        Raylib.SetAudioStreamBufferSizeDefault(c_Half);
        m_Stream = Raylib.LoadAudioStream(SoundFormat.SampleRate, c_BitsPerSample, c_Sides);
        if (!Raylib.IsAudioStreamValid(m_Stream)) return false;

        s_Used = this;
        int half = MeasureHalf();
        Raylib.PlayAudioStream(m_Stream);
        m_Filler = new Thread(() => Fill(pull, half)) { Name = "Sound", IsBackground = true, Priority = ThreadPriority.Highest };
        m_Filler.Start();
        return true;
    }

    /// <summary>Also after a start that failed.</summary>
    public void Dispose()
    {
        m_Ends = true;
        m_Filler?.Join();
        if (!Raylib.IsAudioDeviceReady()) return;
        if (Raylib.IsAudioStreamValid(m_Stream)) Raylib.UnloadAudioStream(m_Stream);
        Raylib.CloseAudioDevice();
        s_Used = null;
    }

    /// <summary>Nothing tells how long they are, but what is too long is refused. Both are full of silence then.</summary>
    int MeasureHalf()
    {
        int half = c_LongestHalf;
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        fixed (float* silence = new float[c_LongestHalf * c_Sides])
        {
            Raylib.UpdateAudioStream(m_Stream, silence, 1);
            while (half > 1 && Raylib.IsAudioStreamProcessed(m_Stream)) Raylib.UpdateAudioStream(m_Stream, silence, --half);
        }
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        return half;
    }

    void Fill(SoundPull pull, int half)
    {
        SoundRehearsal.Run();
        var samples = new float[half * c_Sides];
        while (!m_Ends)
        {
            // A slow machine is never done here.
            while (!m_Ends && Raylib.IsAudioStreamProcessed(m_Stream))
            {
                try { pull(samples); }
                catch (Exception) { Array.Clear(samples); } // better a gap than no game
                fixed (float* first = samples) Raylib.UpdateAudioStream(m_Stream, first, half);
            }
            Thread.Sleep(c_Look);
        }
    }

    /// <summary>Where there is no loudspeaker it would write 34 lines to the console; Raylib's one says enough.</summary>
    static void SilenceAlsa()
    {
        try { SetAlsaErrorHandler(&Ignore); }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException) { }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Ignore(sbyte* file, int line, sbyte* function, int error, sbyte* format) { }

    /// <summary>The runtime keeps a copy of all variables; this one is read by a library.</summary>
    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetVariable(string name, string value, int overwrites);

    [LibraryImport("libasound.so.2", EntryPoint = "snd_lib_error_set_handler")]
    private static partial int SetAlsaErrorHandler(delegate* unmanaged[Cdecl]<sbyte*, int, sbyte*, int, sbyte*, void> handler);
}
