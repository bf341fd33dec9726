using System.Numerics;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>The shaders that draw meshes, each as it is needed: bent or stiff, with a role's extras.</summary>
public sealed class SceneShaders
{
    readonly Dictionary<(EMeshPass, bool, EMeshRole, bool), ShaderProgram> m_Programs = [];
    readonly HashSet<ShaderProgram> m_Ready = [];

    Action<ShaderProgram> m_Prepare = _ => { };

    /// <summary>From now on every program is prepared again, once: what all shaders of a view share.</summary>
    public void BeginView(Action<ShaderProgram> prepare)
    {
        m_Ready.Clear();
        m_Prepare = prepare;
    }

    public ShaderProgram Use(EMeshPass pass, bool bent, EMeshRole role = EMeshRole.Prop, bool leaf = false)
    {
        if (pass != EMeshPass.Color) (role, leaf) = (EMeshRole.Prop, false);
        var key = (pass, bent, role, leaf);
        if (!m_Programs.TryGetValue(key, out var program)) m_Programs[key] = program = Load(pass, bent, role, leaf);
        program.Use();
        if (m_Ready.Add(program)) m_Prepare(program);
        return program;
    }

    /// <summary>Other shaders that show the scene take part in the same way.</summary>
    public void Use(ShaderProgram program)
    {
        program.Use();
        if (m_Ready.Add(program)) m_Prepare(program);
    }

    static ShaderProgram Load(EMeshPass pass, bool bent, EMeshRole role, bool leaf)
    {
        var words = new List<string>();
        if (bent) words.Add("SKIN");
        if (leaf) words.Add("LEAF");
        if (pass == EMeshPass.Outline) words.Add("OUTLINE");
        if (role == EMeshRole.Actor) words.Add("ACTOR");
        return new ShaderProgram("mesh_vertex", pass switch
        {
            EMeshPass.Depth => "depth_fragment",
            EMeshPass.Outline => "outline_fragment",
            _ => "toon_fragment",
        }, [.. words]);
    }
}

public enum EMeshPass { Depth, Outline, Color }
