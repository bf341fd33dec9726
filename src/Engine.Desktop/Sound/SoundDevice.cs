using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using PawBrawl.Engine.Sound;
using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Sound;

/// <summary>The computer's loudspeakers. They pull samples on a thread of their own. One at a time.</summary>
public sealed unsafe partial class SoundDevice : ISoundOutput
{
    const int c_BytesPerSample = sizeof(float), c_Sides = 2;

    /// <summary>Samples that a side is asked for at once: 10 ms from an event to the ear.</summary>
    const int c_Buffer = 480;

    static SoundPull? s_Pull;

    AudioStream m_Stream;

    public bool Start(SoundPull pull)
    {
        if (s_Pull != null) throw new InvalidOperationException("The sound device is in use.");
        if (OperatingSystem.IsLinux()) SilenceAlsa();
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady()) return false;

        Raylib.SetAudioStreamBufferSizeDefault(c_Buffer);
        m_Stream = Raylib.LoadAudioStream(SoundFormat.SampleRate, c_BytesPerSample * 8, c_Sides);
        if (!Raylib.IsAudioStreamValid(m_Stream)) return false;

        s_Pull = pull;
        Raylib.SetAudioStreamCallback(m_Stream, &Fill);
        Raylib.PlayAudioStream(m_Stream);
        return true;
    }

    /// <summary>Also after a start that failed.</summary>
    public void Dispose()
    {
        if (!Raylib.IsAudioDeviceReady()) return;
        if (Raylib.IsAudioStreamValid(m_Stream)) Raylib.UnloadAudioStream(m_Stream);
        Raylib.CloseAudioDevice();
        s_Pull = null;
    }

    /// <summary>Where there is no loudspeaker it would write 34 lines to the console; Raylib's one says enough.</summary>
    static void SilenceAlsa()
    {
        try { SetAlsaErrorHandler(&Ignore); }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException) { }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Ignore(sbyte* file, int line, sbyte* function, int error, sbyte* format) { }

    [LibraryImport("libasound.so.2", EntryPoint = "snd_lib_error_set_handler")]
    private static partial int SetAlsaErrorHandler(delegate* unmanaged[Cdecl]<sbyte*, int, sbyte*, int, sbyte*, void> handler);

    /// <summary>Nothing may leave it: above it runs no code of ours that could take an error.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(void* buffer, uint frames)
    {
        var samples = new Span<float>(buffer, (int)frames * c_Sides);
        try { s_Pull!(samples); }
        catch (Exception) { samples.Clear(); }
    }
}
