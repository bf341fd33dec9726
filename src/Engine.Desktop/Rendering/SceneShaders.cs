using PawBrawl.Engine.Graphics;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>The shaders that draw meshes: bent or stiff, with what actors and leaves have of their own.</summary>
public sealed class SceneShaders
{
    readonly record struct Key(EMeshPass Pass, bool IsBent, bool IsActor = false, bool IsLeaf = false);

    readonly Dictionary<Key, ShaderProgram> m_Programs = [];
    readonly HashSet<ShaderProgram> m_Ready = [];
    readonly Queue<Key> m_Coming = new(
        from pass in Enum.GetValues<EMeshPass>()
        from isBent in (bool[])[false, true]
        from kind in pass == EMeshPass.Color ? ((bool, bool)[])[(false, false), (false, true), (true, false), (true, true)] : [(false, false)]
        select new Key(pass, isBent, kind.Item1, kind.Item2));

    Action<ShaderProgram> m_Prepare = _ => { };

    /// <summary>Once a frame: makes the next one. Drivers take long for each, which nobody should notice in a fight.</summary>
    public void MakeNext()
    {
        if (m_Coming.TryDequeue(out var key)) Get(key);
    }

    /// <summary>From now on every program is prepared again, once: what all shaders of a view share.</summary>
    public void BeginView(Action<ShaderProgram> prepare)
    {
        m_Ready.Clear();
        m_Prepare = prepare;
    }

    public ShaderProgram Use(EMeshPass pass, bool bent, EMeshRole role = EMeshRole.Prop, bool leaf = false)
    {
        var program = Get(pass == EMeshPass.Color ? new(pass, bent, role == EMeshRole.Actor, leaf) : new(pass, bent));
        Use(program);
        return program;
    }

    /// <summary>Other shaders that show the scene take part in the same way.</summary>
    public void Use(ShaderProgram program)
    {
        program.Use();
        if (m_Ready.Add(program)) m_Prepare(program);
    }

    ShaderProgram Get(Key key)
    {
        if (m_Programs.TryGetValue(key, out var program)) return program;
        var words = new List<string>();
        if (key.IsBent) words.Add("SKIN");
        if (key.IsLeaf) words.Add("LEAF");
        if (key.Pass == EMeshPass.Outline) words.Add("OUTLINE");
        if (key.IsActor) words.Add("ACTOR");
        return m_Programs[key] = new ShaderProgram("mesh_vertex", key.Pass switch
        {
            EMeshPass.Depth => "depth_fragment",
            EMeshPass.Outline => "outline_fragment",
            _ => "toon_fragment",
        }, [.. words]);
    }
}

public enum EMeshPass { Depth, Outline, Color }
