using PawBrawl.Engine;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Desktop.Gallery;

/// <summary>Everybody together, seen level as in the lobby.</summary>
public sealed class CastExhibit : Exhibit
{
    static readonly (string Name, float X, float Z, float Yaw)[] s_Places =
    [
        ("Direverid", 0, -7.4f, 0),
        ("Ridazov", -5.2f, -1.6f, 26), ("Glidekin", -3, -2.6f, 16), ("Vuvavuvez", 3.1f, -2.2f, -16), ("Viveruz", 5.2f, -1.8f, -28),
        ("Reduruza", -3.9f, .5f, 26), ("Duzod", -1.85f, -.4f, 14), ("Voduz", 0, 0, 4), ("Ridev", 1.8f, -.3f, -14), ("Verovo", 3.9f, .3f, -24),
        ("Zuririr", -2.3f, 2.1f, 20), ("Vuzizo", -.85f, 1.7f, 14), ("Fluffkin", .8f, 1.8f, -10), ("Ravozu", 2.3f, 2.1f, -34),
    ];

    public override void Show(string name)
    {
        Stand.Build(new(0, 2.5f, 12.2f), new(0, 1.15f, -1), 30);
        foreach (var (character, x, z, yaw) in s_Places)
        {
            var o = World.Assets.Load<SceneObject>($"Characters/{character}/{character}")!.Copy();
            (o.Position, o.LocalAngles) = (new(x, 0, z), new(0, yaw, 0));
            foreach (var renderer in o.GetAll<MeshRenderer>(true)) renderer.Material.SetColor("_TeamColor", Color.Parse("2E9BFF"));
        }
    }
}
