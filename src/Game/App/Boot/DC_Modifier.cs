using System.Numerics;

namespace PawBrawl.App.Boot;

/// <summary>Values to play with while the game runs.</summary>
public sealed class DC_Modifier : DebugComponent<DC_Modifier>
{
    [Setting] float m_Float1, m_Float2, m_Float3;
    [Setting] Vector3 m_Vector3;
    [Setting] List<string> m_Strings = [];

    public static float Float1 { get => Inst.m_Float1; set => Inst.m_Float1 = value; }
    public static float Float2 { get => Inst.m_Float2; set => Inst.m_Float2 = value; }
    public static float Float3 { get => Inst.m_Float3; set => Inst.m_Float3 = value; }
    public static Vector3 Vector3 { get => Inst.m_Vector3; set => Inst.m_Vector3 = value; }
    public static List<string> Strings { get => Inst.m_Strings; set => Inst.m_Strings = value; }
}
