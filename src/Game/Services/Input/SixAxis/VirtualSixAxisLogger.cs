/*
 * Gathers a line of text whenever the pad on the same object has its update pass, and appends the
 * lines to a file when the recording ends. StartLog and EndLog switch a flag that Sample checks in
 * the three update passes; EndLog then writes what GetText builds and empties the list. OnStart
 * must come first, since it finds the pad and completes the file name.
 */
using System.Text;

namespace PawBrawl.Services.Input.SixAxis;

/// <summary>
/// Writes down how the <see cref="VirtualSixAxis"/> on its object moves, as a table for other programs. Waits for its first
/// user.
/// </summary>
public sealed class VirtualSixAxisLogger : TQBehaviour
{
    const string c_NewLine = "\r\n";

    [Setting] string m_LogLabel = "Gesture";

    /// <summary>A folder; by default one in the program's data folder.</summary>
    [Setting] string m_OutputPath = "";
    [Setting] string m_Filename = "virtualSixAxisLoggerRawData";

    readonly List<string> m_LoggedData = [];
    VirtualSixAxis? m_VirtualSixAxis;
    bool m_DataLoggingInProgress;

    protected override void OnStart()
    {
        base.OnStart();
        m_VirtualSixAxis = Get<VirtualSixAxis>();
        // The time is added once, so recordings that follow one start share a file, block after
        // block.
        m_Filename += DateTime.UtcNow.ToFileTimeUtc() + ".txt";
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Sample(EUpdate.Update);
    }

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        Sample(EUpdate.LateUpdate);
    }

    protected override void OnFixedUpdate()
    {
        base.OnFixedUpdate();
        Sample(EUpdate.FixedUpdate);
    }

    public void StartLog()
    {
        TQLog.Info("Recording Started");
        m_DataLoggingInProgress = true;
    }

    /// <summary>Adds the recording to the file.</summary>
    public void EndLog()
    {
        TQLog.Info("Recording Stopped");
        m_DataLoggingInProgress = false;
        // A folder given as "Logs/" becomes "Logs//" and then "Logs/", so the closing slash is
        // optional.
        string path = ((m_OutputPath.Length > 0 ? m_OutputPath : IO.DataPath + "/SixAxis") + "/").Replace("//", "/") + m_Filename;
        IO.CreateDirectory(path);
        TQLog.Info("Writing to file: " + path);
        File.AppendAllText(path, GetText());
        m_LoggedData.Clear();
    }

    void Sample(EUpdate when)
    {
        // Three passes call this; without the last check the same state of the pad would be logged
        // by each of them.
        if (!m_DataLoggingInProgress || m_VirtualSixAxis is not { } pad || pad.UpdateTime != when) return;
        // Commas part the columns, so the time must not be written with the decimal comma of some
        // cultures.
        m_LoggedData.Add(FormattableString.Invariant($"{m_LogLabel}, {World.Time}, {pad.GetSixAxisDataPoint()}"));
    }

    string GetText()
    {
        var text = new StringBuilder($"============== Begin Recording. Label,{m_LogLabel}, ================={c_NewLine}Label, Timestamp, AccX, AccY, AccZ, RotX, RotY, RotZ{c_NewLine}");
        foreach (string line in m_LoggedData) text.Append(line).Append(c_NewLine);
        return text.Append($"============== End Recording. Label,{m_LogLabel}, ================={c_NewLine}").ToString();
    }
}
