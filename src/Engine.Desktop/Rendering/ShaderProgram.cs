using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;
using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>
/// A compiled pair of shaders from the files in Shaders. Uniforms are set by name; names that the compiler dropped are
/// ignored.
/// </summary>
public sealed unsafe class ShaderProgram
{
    readonly Dictionary<string, int> m_Places = [];
    readonly string m_Name;
    readonly uint m_Id;

    /// <param name="defines">Words that switch parts of the shaders on.</param>
    public ShaderProgram(string vertex, string fragment, params ReadOnlySpan<string> defines)
    {
        m_Name = string.Join(' ', [vertex, fragment, .. defines]);
        var head = new StringBuilder("#version 330\n");
        foreach (string word in defines) head.Append("#define ").Append(word).Append('\n');
        // Raylib binds nothing of its own here: all vertex inputs name their slot.
        var v = Encoding.UTF8.GetBytes(head + Source(vertex) + '\0');
        var f = Encoding.UTF8.GetBytes(head + Source(fragment) + '\0');
        fixed (byte* vp = v, fp = f) m_Id = Rlgl.LoadShaderCode((sbyte*)vp, (sbyte*)fp);
        if (m_Id == 0 || m_Id == Rlgl.GetShaderIdDefault()) throw new InvalidOperationException($"The shaders {m_Name} do not compile; see the log above.");
    }

    public void Use()
    {
        PixelCount.Use(m_Name);
        Rlgl.EnableShader(m_Id);
    }

    public void Set(string name, float value) => Set(name, &value, ShaderUniformDataType.Float, 1);
    public void Set(string name, Vector2 value) => Set(name, &value, ShaderUniformDataType.Vec2, 1);
    public void Set(string name, Vector3 value) => Set(name, &value, ShaderUniformDataType.Vec3, 1);
    public void Set(string name, Vector4 value) => Set(name, &value, ShaderUniformDataType.Vec4, 1);
    public void Set(string name, Color value) => Set(name, new Vector4(value.R, value.G, value.B, value.A));

    public void Set(string name, ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* p = values) Set(name, p, ShaderUniformDataType.Vec4, values.Length);
    }

    public void Set(string name, ReadOnlySpan<Vector3> values)
    {
        fixed (Vector3* p = values) Set(name, p, ShaderUniformDataType.Vec3, values.Length);
    }

    public void Set(string name, in Matrix4x4 value)
    {
        int place = Place(name);
        if (place >= 0) Rlgl.SetUniformMatrix(place, Matrix4x4.Transpose(value));
    }

    /// <summary>Binds a texture to one of the 16 slots and tells the shader.</summary>
    public void SetTexture(string name, int slot, uint texture)
    {
        int place = Place(name);
        if (place < 0) return;
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(texture);
        Rlgl.ActiveTextureSlot(0);
        Set(name, &slot, ShaderUniformDataType.Int, 1);
    }

    public void Unload() => Rlgl.UnloadShaderProgram(m_Id);

    void Set(string name, void* value, ShaderUniformDataType type, int count)
    {
        int place = Place(name);
        if (place >= 0) Rlgl.SetUniform(place, value, (int)type, count);
    }

    int Place(string name)
    {
        ref int place = ref CollectionsMarshal.GetValueRefOrAddDefault(m_Places, name, out bool known);
        if (known) return place;
        fixed (byte* p = Encoding.UTF8.GetBytes(name + '\0')) place = Rlgl.GetLocationUniform(m_Id, (sbyte*)p);
        return place;
    }

    /// <summary>A shader file with the lines #include "other" replaced by that file.</summary>
    static string Source(string name)
    {
        using var stream = typeof(ShaderProgram).Assembly.GetManifestResourceStream(name) ?? throw new FileNotFoundException($"There is no shader file '{name}'.");
        using var reader = new StreamReader(stream);
        var text = new StringBuilder();
        while (reader.ReadLine() is { } line)
            text.Append(line.StartsWith("#include") ? Source(line.Split('"')[1]) : line).Append('\n');
        return text.ToString();
    }
}
