using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Models.Meshing;

namespace PawBrawl.Desktop.Gallery;

/// <summary>A plain lawn with sun and camera, for things that bring no place of their own.</summary>
static class Stand
{
    public static Camera Build(Vector3 eye, Vector3 target, float fieldOfView = 30)
    {
        var lawn = new MeshDraft();
        var green = new Vector3(0x8F, 0xD1, 0x6A) / 255;
        foreach (var (x, z) in new[] { (-1, -1), (-1, 1), (1, 1), (1, -1) }) lawn.Add(new(x * 30, 0, z * 30), Vector3.UnitY, green);
        lawn.Triangle(0, 1, 2);
        lawn.Triangle(0, 2, 3);
        new SceneObject("Lawn").Add<MeshRenderer>(r => (r.Mesh, r.Role, r.CastsShadow) = (lawn.Finish("Lawn"), EMeshRole.Prop, false));

        var sun = new SceneObject("Directional Light");
        sun.LookAt(-new Vector3(-0.55f, 0.78f, 0.52f));
        sun.Add<Light>();

        var camera = new SceneObject("Camera") { Position = eye };
        camera.LookAt(target);
        return camera.Add<Camera>(c => c.FieldOfView = fieldOfView);
    }
}
