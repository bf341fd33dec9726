using System.Numerics;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Services.Props;

/// <summary>Changes a face by moving the sheet that all its expressions are painted on. Waits for its first user.</summary>
public sealed class ExpressionChanger : Component
{
    const string c_Sheet = "_BaseMap";

    [Setting] Renderer? m_MeshRenderer = null;

    Material[] m_MaterialArray = [];

    public int Material1ID { get; set; }
    public int Material2ID { get; set; }
    public int RowAmt { get; set; } = 4;
    public int ColumnAmt { get; set; } = 2;

    public void ChangeExpressionMat1(int id) => Change(Material1ID, id);
    public void ChangeExpressionMat2(int id) => Change(Material2ID, id);

    protected override void OnStart()
    {
        if (m_MeshRenderer != null) m_MaterialArray = m_MeshRenderer.Materials;
    }

    void Change(int material, int id)
    {
        if (material >= m_MaterialArray.Length) return;
        var x = Math.Min(MathF.Ceiling(id / (float)RowAmt) / ColumnAmt, ColumnAmt);
        m_MaterialArray[material].SetTextureOffset(c_Sheet, new Vector2(x, id / (float)RowAmt));
    }
}
