using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Looks;

namespace PawBrawl.Desktop.Gallery;

/// <summary>Takes photos of a few models, behind everything, for exhibits that need pictures as bytes.</summary>
sealed class PhotoShoot : Component
{
    const int c_Pixels = 128;

    static readonly string[] s_Models = ["Characters/Vuzizo/Vuzizo", "Pickups/AttackBoost", "Pickups/Crystal", "Pickups/Life", "Pickups/SpeedBoost", "Weapons/Boomrang", "Weapons/Hammer"];

    readonly List<Image> m_Images = [];
    Action<List<Texture>>? m_Done;

    /// <param name="done">Gets them once, named like the models.</param>
    public static void Begin(Action<List<Texture>> done) => new SceneObject("PhotoShoot").Add<PhotoShoot>(shoot => shoot.m_Done = done);

    protected override void OnCreate()
    {
        var canvas = Object.Add<Canvas>(c => c.Order = -1);
        foreach (string model in s_Models)
        {
            var obj = new SceneObject(Path.GetFileName(model), canvas.Object);
            obj.Add<Area>(area => area.GivenSize = new Vector2(c_Pixels) / canvas.ScaleFactor);
            m_Images.Add(obj.Add<Image>());
            obj.Add<ItemPhoto>(photo => photo.Models = model);
        }
    }

    protected override void OnUpdate()
    {
        if (m_Images.Exists(image => image.Sprite?.Texture == null)) return;
        List<Texture> photos = m_Images.ConvertAll(image =>
        {
            var photo = image.Sprite!.Texture!;
            photo.Name = image.Name;
            return photo;
        });
        Object.Destroy();
        m_Done!(photos);
    }
}
