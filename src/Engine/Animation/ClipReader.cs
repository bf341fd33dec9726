/*
 * Turns the text of a .clips asset into a ClipSet. Read cuts off the remarks and hands line after
 * line to a ClipLines, which holds the clip at hand: a clip line opens it, the event and curve
 * lines below add to its lists. It becomes a Clip only when the next clip line or the end of the
 * text closes it, so End has to come last. The first mistake ends the reading with a
 * ContentException that carries the line.
 */
using System.Globalization;
using PawBrawl.Engine.Content;

namespace PawBrawl.Engine.Animation;

/// <summary>
/// Reads sets of clips:
/// <code>
/// clip run .44 loop          # name and seconds
/// body.my  0:0 .25:.08 1:0   # part.channel and its curve; times run from 0 to 1
/// leg~.rx  0:34 .5:-66 1:34  # legL and legR, mirrored
/// event .52 Hit              # time, name and, if wanted, one word more
/// </code>
/// Channels: mx my mz move, rx ry rz turn (degrees), s taller, l longer (both keep the volume), sx sy sz size (times),
/// color (0:FFFFFF 1:FF8A3C), alpha, shown (1 or 0, holds until the next key).
/// </summary>
public sealed class ClipReader : IAssetReader
{
    public string Extension => ".clips";
    public Type AssetType => typeof(ClipSet);

    public object Read(AssetFile file) => Read(file.ReadText());

    /// <exception cref="ContentException">Names the line and what is wrong with it.</exception>
    public static ClipSet Read(string text)
    {
        var lines = new ClipLines();
        foreach (var line in text.AsSpan().EnumerateLines())
        {
            // Cut before anything else is looked at, so no value can contain a #; colors are
            // written without it.
            int comment = line.IndexOf('#');
            lines.Take((comment >= 0 ? line[..comment] : line).ToString());
        }
        return lines.End();
    }
}

/// <summary>The clips read so far and the one at hand.</summary>
sealed class ClipLines
{
    /// <summary>
    /// The place in this list is cast to EClipChannel, so both must keep the same order: "ry"
    /// stands at 4, which is TurnY.
    /// </summary>
    static readonly string[] s_Channels = ["mx", "my", "mz", "rx", "ry", "rz", "s", "l", "sx", "sy", "sz"];

    readonly List<Clip> m_Clips = [];
    readonly List<ClipTrack> m_Tracks = [];
    readonly List<ClipEvent> m_Events = [];
    int m_Line;
    /// <summary>
    /// Null while no clip is open; Take and EndClip go by it.
    /// </summary>
    string? m_Name;
    float m_Seconds, m_FrameRate;
    bool m_Loops;

    public void Take(string line)
    {
        // Blank lines count too, or errors would name the wrong line.
        m_Line++;
        // Splits at any white space. The keys of a curve are joined again with single spaces, the
        // only separator Curve.Read knows, so tabs work as well.
        var words = line.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
        if (words.Length == 0) return;
        if (words[0] == "clip") BeginClip(words);
        else if (m_Name == null) throw Wrong($"'{words[0]}' stands before the first clip");
        else if (words[0] == "event") TakeEvent(words);
        else TakeTrack(words[0], string.Join(' ', words.AsSpan(1)));
    }

    public ClipSet End()
    {
        EndClip();
        return new ClipSet(m_Clips);
    }

    void BeginClip(string[] words)
    {
        // Closes the clip before this one first, so that the search for a name already taken sees
        // it too.
        EndClip();
        if (words.Length < 3) throw Wrong("a clip needs a name and its seconds");
        if (m_Clips.Exists(c => c.Name == words[1])) throw Wrong($"there already is a clip '{words[1]}'");
        (m_Name, m_Seconds, m_Loops, m_FrameRate) = (words[1], Number(words[2]), false, Clip.c_DefaultFrameRate);
        foreach (string word in words.AsSpan(3))
        {
            if (word == "loop") m_Loops = true;
            else if (word.StartsWith("fps=")) m_FrameRate = Number(word[4..]);
            else throw Wrong($"'{word}' says nothing about a clip (loop, fps=30)");
        }
        // Placing an event and advancing a clip both divide by the seconds.
        if (m_Seconds <= 0 || m_FrameRate <= 0) throw Wrong("seconds and frame rate are above 0");
    }

    void EndClip()
    {
        if (m_Name == null) return;
        var clip = new Clip(m_Name, m_Seconds, m_Loops, m_Tracks) { FrameRate = m_FrameRate };
        // AddEvent wants seconds and makes a share of them again: .52 in a clip of .44 seconds
        // goes in as .2288. It also sorts by time and pulls an event at 1 to just below it.
        foreach (var e in m_Events) clip.AddEvent(e.Time * m_Seconds, e.Name, e.Argument);
        m_Clips.Add(clip);
        // The clip has copied the tracks, so the list can serve the next one.
        m_Tracks.Clear();
        m_Events.Clear();
        m_Name = null;
    }

    void TakeEvent(string[] words)
    {
        if (words.Length is < 3 or > 4) throw Wrong("an event is a time, a name and at most one word more");
        float time = Number(words[1]);
        if (time is < 0 or > 1) throw Wrong("the times of a clip run from 0 to 1");
        m_Events.Add(new(time, words[2], words.Length == 4 ? words[3] : null));
    }

    void TakeTrack(string target, string keys)
    {
        // The last dot counts, so a part's name may have dots itself: "a.b.mx" moves "a.b".
        int dot = target.LastIndexOf('.');
        if (dot <= 0) throw Wrong($"'{target}' is no part.channel");
        if (keys.Length == 0) throw Wrong("a curve needs a key");
        var (part, channel) = (target[..dot], target[(dot + 1)..]);
        if (channel == "color")
        {
            if (Gradient.Read(keys, out var colors) is { } problem) throw Wrong(problem);
            Add(part, EClipChannel.Red, Straight(colors, c => c.R));
            Add(part, EClipChannel.Green, Straight(colors, c => c.G));
            Add(part, EClipChannel.Blue, Straight(colors, c => c.B));
            return;
        }
        // Whether the clip loops is known from its first line and decides how slopes that are not
        // given are chosen at both ends.
        if (Curve.Read(keys, m_Loops, out var curve) is { } wrong) throw Wrong(wrong);
        if (channel == "alpha") Add(part, EClipChannel.Opacity, curve);
        else if (channel == "shown") Add(part, EClipChannel.Shown, Steps(curve));
        else if (Array.IndexOf(s_Channels, channel) is >= 0 and var known) Add(part, (EClipChannel)known, curve);
        else throw Wrong($"there is no channel '{channel}' ({string.Join(' ', s_Channels)} color alpha shown)");
    }

    void Add(string part, EClipChannel channel, Curve curve)
    {
        if (!part.EndsWith('~'))
        {
            m_Tracks.Add(new(part, channel, curve));
            return;
        }
        // In a mirror image, moves along x and turns about y and z change their sign: "leg~.ry
        // 0:10" gives legL 10 and legR -10, but "leg~.rx 0:34" gives 34 to both.
        bool isTurnedRound = channel is EClipChannel.MoveX or EClipChannel.TurnY or EClipChannel.TurnZ;
        m_Tracks.Add(new(part[..^1] + "L", channel, curve));
        m_Tracks.Add(new(part[..^1] + "R", channel, isTurnedRound ? curve.Negated() : curve));
    }

    /// <summary>
    /// Gives each pair of neighbours the slope of the line between them, since Curve would round
    /// off slopes left open. From 1 at 0 to .5 at 1 both get -.5. The outermost slopes stay 0 and
    /// are not used.
    /// </summary>
    static Curve Straight(Gradient colors, Func<Color, float> value)
    {
        var keys = new CurveKey[colors.Keys.Length];
        for (int i = 0; i < keys.Length; i++) keys[i] = new(colors.Keys[i].Time, value(colors.Keys[i].Color), 0, 0);
        for (int i = 1; i < keys.Length; i++)
        {
            float slope = (keys[i].Value - keys[i - 1].Value) / (keys[i].Time - keys[i - 1].Time);
            (keys[i - 1], keys[i]) = (keys[i - 1] with { Out = slope }, keys[i] with { In = slope });
        }
        return new Curve(keys);
    }

    /// <summary>Each value holds until just before the next key.</summary>
    static Curve Steps(Curve curve)
    {
        var keys = new List<CurveKey>();
        foreach (var key in curve.Keys)
        {
            // "0:1 .5:0" becomes 1 at 0, 1 just before .5 and 0 at .5. The extra key is left out
            // where it would not come later than the last one, as Curve demands rising times.
            float before = MathF.BitDecrement(key.Time);
            if (keys.Count > 0 && before > keys[^1].Time) keys.Add(new(before, keys[^1].Value, 0, 0));
            keys.Add(new(key.Time, key.Value, 0, 0));
        }
        return new Curve(keys.ToArray());
    }

    /// <summary>
    /// Infinity and NaN are refused here, so the range checks of the callers need not think of
    /// them.
    /// </summary>
    float Number(string word) =>
        float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out float n) && float.IsFinite(n) ? n : throw Wrong($"'{word}' is no number");

    ContentException Wrong(string problem) => new(m_Line, problem);
}
