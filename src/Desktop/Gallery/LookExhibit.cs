using PawBrawl.Engine;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Desktop.Gallery;

/// <summary>
/// What materials can do to one creature: plain, hidden among friends, hit, being drawn up, without outline, glowing, in
/// another player's colour. "ScreenPasses" shows coloured edges and a filter over the picture.
/// </summary>
public sealed class LookExhibit : Exhibit
{
    static readonly (string Property, float Value)[] s_Looks =
        [("", 0), ("_Alpha", 0.4f), ("_DamageAlpha", 0.75f), ("_CutOff_Height", 0.75f), ("_OutlineColor", 0), ("_EmissionColor", 0.25f)];

    public override IEnumerable<string> Names => ["Looks", "ScreenPasses"];

    public override void Show(string name)
    {
        Stand.Build(new(0, 2.6f, 10.5f), new(0, 0.9f, 0), 26);
        for (int i = 0; i < s_Looks.Length; i++)
        {
            var o = World.Assets.Load<SceneObject>("Characters/Vuzizo/Vuzizo")!.Copy();
            (o.Position, o.LocalAngles) = (new((i - 2.5f) * 1.4f, 0, 0), new(0, 20, 0));
            foreach (var renderer in o.GetAll<MeshRenderer>())
            {
                renderer.Material.SetColor("_TeamColor", Color.Parse(i == 0 ? "2E9BFF" : "FF4B5C"));
                if (s_Looks[i].Property.Length > 0) renderer.Material.SetVector(s_Looks[i].Property, new(s_Looks[i].Value));
            }
        }
        if (name == "ScreenPasses") ShowPasses();
    }

    static void ShowPasses()
    {
        var material = new Material { Name = "Vignette" };
        material.SetColor("_Color", Color.Parse("E0203C"));
        material.SetFloat("_Intensity", 0.8f);
        new SceneObject("SideFadeVignette").Add<ScreenPass>(p => p.Material = material);
        new SceneObject("ActionWorldGlobalVolume").Add<ColorFilter>(f => (f.Filter, f.Saturation) = (Color.Parse("FFE3B8"), 0.75f));
    }
}
