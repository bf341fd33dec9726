using System.Numerics;

namespace PawBrawl.Engine.Animation;

/// <summary>A curve and the value of the pose that it moves.</summary>
readonly record struct PartTrack(Curve Curve, int Slot);

/// <summary>The objects that an animator's clips move, how they stood before, and the pose that is blended for them.</summary>
sealed class AnimatedParts
{
    const int c_Channels = (int)EClipChannel.Shown + 1;

    struct Part
    {
        public SceneObject Object;
        public Vector3 Position, Scale;
        public Quaternion Rotation;
        public IColored? Colored;
        public bool IsPlaced, IsColored, IsShown, Stands;

        /// <summary>How far an eye or its closed lid sinks in or comes out: half of the way its layers would show one by one. 0 for all other parts.</summary>
        public float Blinks;
    }

    Part[] m_Parts = [];
    /// <summary>All channels of all parts: at rest, below the current layer, and blended.</summary>
    float[] m_Rest = [], m_Below = [], m_Pose = [];

    public void Bind(SceneObject owner, string root, AnimatorLayer[] layers)
    {
        PutBack();
        var byName = new Dictionary<string, SceneObject>();
        foreach (var o in owner.Descendants()) byName.TryAdd(o.Name, o);
        var parts = new List<Part>();
        var indices = new Dictionary<string, int>();
        foreach (var layer in layers)
            layer.Tracks = Array.ConvertAll(layer.Clips, clip => clip == null ? [] : clip.Tracks.Where(t => byName.ContainsKey(t.Part)).Select(Bound).ToArray());

        m_Parts = [.. parts];
        m_Rest = new float[m_Parts.Length * c_Channels];
        m_Below = new float[m_Rest.Length];
        m_Pose = new float[m_Rest.Length];
        for (int i = 0; i < m_Parts.Length; i++) Rest(m_Parts[i]).CopyTo(m_Rest, i * c_Channels);

        PartTrack Bound(ClipTrack track)
        {
            if (!indices.TryGetValue(track.Part, out int i))
            {
                indices[track.Part] = i = parts.Count;
                var o = byName[track.Part];
                parts.Add(new Part
                {
                    Object = o, Position = o.LocalPosition, Rotation = o.LocalRotation, Scale = o.LocalScale,
                    Colored = o.Get<IColored>(), Stands = track.Part == root,
                });
            }
            var part = parts[i];
            if (track.Channel == EClipChannel.Shown) part.IsShown = true;
            else if (track.Channel >= EClipChannel.Red) part.IsColored = part.Colored != null;
            else part.IsPlaced = true;
            if (track is { Channel: EClipChannel.MoveZ, Part: "eyeL" or "eyeR" or "lidL" or "lidR" })
                foreach (var key in track.Curve.Keys)
                    if (MathF.Abs(key.Value) > MathF.Abs(part.Blinks)) part.Blinks = key.Value;
            parts[i] = part;
            return new PartTrack(track.Curve, i * c_Channels + (int)track.Channel);
        }
    }

    /// <summary>Blends what the layers play, lower ones first, and moves the parts.</summary>
    public void Pose(AnimatorLayer[] layers)
    {
        if (m_Parts.Length == 0) return;
        m_Rest.CopyTo(m_Pose, 0);
        foreach (var layer in layers) Blend(layer);
        Write(m_Pose);
    }

    void Blend(AnimatorLayer layer)
    {
        var shown = layer.Shown;
        m_Pose.CopyTo(m_Below, 0);
        float uncovered = 1;
        for (int i = shown.Length - 1; i >= 0 && uncovered > 0; i--)
        {
            float weight = uncovered * shown[i].Weight;
            uncovered -= weight;
            if (layer.Clips[shown[i].State] is not { } clip || weight <= 0) continue;
            float time = (float)(clip.Loops ? shown[i].Time - Math.Floor(shown[i].Time) : Math.Min(shown[i].Time, 1));
            foreach (var track in layer.Tracks[shown[i].State])
                m_Pose[track.Slot] += weight * (track.Curve.At(time) - m_Below[track.Slot]);
        }
    }

    void PutBack() => Write(m_Rest);

    void Write(float[] pose)
    {
        for (int i = 0; i < m_Parts.Length; i++)
        {
            ref readonly var part = ref m_Parts[i];
            if (part.Object == null) continue;
            var p = pose.AsSpan(i * c_Channels, c_Channels);
            if (part.IsPlaced) Place(in part, p);
            if (part.IsColored)
                part.Colored!.Color = new(p[(int)EClipChannel.Red], p[(int)EClipChannel.Green], p[(int)EClipChannel.Blue], p[(int)EClipChannel.Opacity]);
            if (part.IsShown) part.Object.SetActive(p[(int)EClipChannel.Shown] >= 0.5f);
        }
    }

    static void Place(in Part part, ReadOnlySpan<float> p)
    {
        var size = new Vector3(p[(int)EClipChannel.SizeX], p[(int)EClipChannel.SizeY], p[(int)EClipChannel.SizeZ]);
        if (p[(int)EClipChannel.Taller] != 0)
        {
            float tall = Math.Max(0.01f, 1 + p[(int)EClipChannel.Taller]), thin = 1 / MathF.Sqrt(tall);
            size *= new Vector3(thin, tall, thin);
        }
        if (p[(int)EClipChannel.Longer] != 0)
        {
            float along = Math.Max(0.01f, 1 + p[(int)EClipChannel.Longer]), thin = 1 / MathF.Sqrt(along);
            size *= new Vector3(thin, thin, along);
        }
        var move = new Vector3(p[(int)EClipChannel.MoveX], p[(int)EClipChannel.MoveY], p[(int)EClipChannel.MoveZ]);
        if (part.Blinks != 0) move.Z = move.Z / part.Blinks >= 0.5f ? part.Blinks : 0;
        var turn = new Vector3(p[(int)EClipChannel.TurnX], p[(int)EClipChannel.TurnY], p[(int)EClipChannel.TurnZ]);
        var rotation = turn == Vector3.Zero ? part.Rotation : part.Rotation * Angles.ToRotation(turn);
        if (part.Stands) move += Vector3.Transform(new Vector3(0, part.Position.Y * (size.Y - 1), 0), rotation);
        part.Object.LocalPosition = part.Position + move;
        part.Object.LocalRotation = rotation;
        part.Object.LocalScale = part.Scale * size;
    }

    static float[] Rest(Part part)
    {
        var color = part.Colored?.Color ?? Color.White;
        return [0, 0, 0, 0, 0, 0, 0, 0, 1, 1, 1, color.R, color.G, color.B, color.A, part.Object.Active ? 1 : 0];
    }
}
