using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Desktop.Gallery;

/// <summary>A small island with sun and camera, for things that bring no place of their own.</summary>
static class Stand
{
    public static Camera Build(Vector3 eye, Vector3 target, float fieldOfView = 30)
    {
        World.Get<Assets>().Load<SceneObject>("Prototype/Lawn")?.Copy(keepName: true);
        return Look(eye, target, fieldOfView);
    }

    public static Camera Look(Vector3 eye, Vector3 target, float fieldOfView = 30)
    {
        var camera = new SceneObject("Camera") { Position = eye };
        camera.LookAt(target);
        return camera.Add<Camera>(c => c.FieldOfView = fieldOfView);
    }
}
