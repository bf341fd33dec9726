using System.Numerics;
using PawBrawl.Engine.Graphics.Pictures;

namespace PawBrawl.Services.Pictures;

/// <summary>Lays a mesh over a part of its texture, once for each call. Waits for its first user.</summary>
public sealed class ModifyUVForTk2DAtlas : TQBehaviour
{
    public void ModifyUV(Vector2 uvPos, Vector2 uvSize)
    {
        if (Get<PictureRenderer>() is { Mesh: { } mesh }) mesh.Uv = Array.ConvertAll(mesh.Uv, uv => uvPos + uvSize * uv);
        else TQLog.LogRed("Mesh not found on " + Name);
    }
}
